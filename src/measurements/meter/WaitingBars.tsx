import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { usePalette } from '../../trelliskit/views/theme';

/** Each bar's resting height, peak height, opacity and animation delay. */
const bars = [
  { rest: 70, high: 70, opacity: 0.6, delay: 0 },
  { rest: 60, high: 130, opacity: 0.8, delay: 100 },
  { rest: 60, high: 191, opacity: 1, delay: 200 },
  { rest: 60, high: 147, opacity: 0.8, delay: 400 },
  { rest: 60, high: 104, opacity: 0.6, delay: 500 },
  { rest: 60, high: 60, opacity: 0.4, delay: 600 },
] as const;

/** Shows animated bars while waiting for a meter's next reading. */
export function WaitingBars() {
  const { primary } = usePalette();
  const [moves] = useState(() => bars.map(() => new Animated.Value(0)));
  useEffect(() => {
    const once = Animated.parallel(
      moves.map((move, index) =>
        Animated.timing(move, {
          toValue: 1,
          duration: 500,
          delay: bars[index]?.delay,
          easing: Easing.linear,
          useNativeDriver: false, // the native driver can't animate height
        }),
      ),
    );
    const all = Animated.loop(once);
    all.start();
    return () => all.stop();
  }, [moves]);
  return (
    <View style={styles.bars} accessibilityLabel="正在等待测量数据">
      {bars.map(({ rest, high, opacity, delay }, index) => {
        const between = (still: number, moved: number) =>
          moves[index]?.interpolate({ inputRange: [0, 0.5, 1], outputRange: [still, moved, still] });
        return (
          <Animated.View
            key={delay}
            style={[
              styles.bar,
              { backgroundColor: primary, height: between(rest, high), opacity: between(opacity, 0.1) },
            ]}
          />
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bars: { height: 200, flexDirection: 'row', alignItems: 'center', gap: 12 },
  bar: { width: 12, borderRadius: 6 },
});
