import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { usePalette } from '../../trelliskit/views/theme';

const bars = [
  { restHeight: 70, peakHeight: 70, opacity: 0.6, delay: 0 },
  { restHeight: 60, peakHeight: 130, opacity: 0.8, delay: 100 },
  { restHeight: 60, peakHeight: 191, opacity: 1, delay: 200 },
  { restHeight: 60, peakHeight: 147, opacity: 0.8, delay: 400 },
  { restHeight: 60, peakHeight: 104, opacity: 0.6, delay: 500 },
  { restHeight: 60, peakHeight: 60, opacity: 0.4, delay: 600 },
] as const;

/** Shows animated bars while waiting for a meter's next reading. */
export function WaitingBars() {
  const { primary } = usePalette();
  const [progressValues] = useState(() => bars.map(() => new Animated.Value(0)));
  useEffect(() => {
    const cycle = Animated.parallel(
      progressValues.map((progress, index) =>
        Animated.timing(progress, {
          toValue: 1,
          duration: 500,
          delay: bars[index]?.delay,
          easing: Easing.linear,
          useNativeDriver: false, // the native driver can't animate height
        }),
      ),
    );
    const loop = Animated.loop(cycle);
    loop.start();
    return () => loop.stop();
  }, [progressValues]);
  return (
    <View style={styles.bars} accessibilityLabel="正在等待测量数据">
      {bars.map(({ restHeight, peakHeight, opacity, delay }, index) => {
        const interpolate = (restValue: number, peakValue: number) =>
          progressValues[index]?.interpolate({
            inputRange: [0, 0.5, 1],
            outputRange: [restValue, peakValue, restValue],
          });
        return (
          <Animated.View
            key={delay}
            style={[
              styles.bar,
              {
                backgroundColor: primary,
                height: interpolate(restHeight, peakHeight),
                opacity: interpolate(opacity, 0.1),
              },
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
