import { StackActions, useNavigation } from '@react-navigation/native';
import X from 'lucide-react-native/icons/x';
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, Platform, Pressable, StatusBar, StyleSheet, Vibration, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { QrCamera } from '../../trelliskit/device/qrCamera';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { useLeave } from '../../trelliskit/screens/navigation';
import { Text } from '../../trelliskit/views/text';

const WINDOW = 260;

/** Reads one QR code and gives it back to the screen that asked, as its parameter `scanned`. */
export function ScanQueryCode({ route }: ScreenProps<'ScanQueryCode'>) {
  const navigation = useNavigation();
  const leave = useLeave();
  const { top } = useSafeAreaInsets();
  const done = useRef(false);
  useHeader({ hidden: true });

  const read = (text: string) => {
    if (done.current) return;
    done.current = true;
    Vibration.vibrate(500);
    navigation.dispatch(StackActions.popTo(route.params.backTo, { scanned: { text } }, { merge: true }));
  };
  return (
    <View style={styles.page}>
      <StatusBar barStyle="light-content" />
      <View style={[styles.bar, { paddingTop: top }]}>
        <Pressable
          style={styles.close}
          onPress={() => leave()}
          accessibilityRole="button"
          accessibilityLabel="关闭"
        >
          <X size={24} color="#FFFFFF" />
        </Pressable>
        <Text style={styles.title}>扫码二维码</Text>
        <View style={styles.close} />
      </View>
      <View style={styles.page}>
        <QrCamera read={read} style={StyleSheet.absoluteFill} />
        <View style={styles.over} pointerEvents="none">
          <View style={[styles.veil, styles.above]} />
          <View style={styles.middle}>
            <View style={styles.veil} />
            <View style={styles.window}>
              <SweepingLine />
            </View>
            <View style={styles.veil} />
          </View>
          <View style={[styles.veil, styles.below]}>
            <Text style={styles.hint}>将二维码放入框内，即可自动扫描</Text>
          </View>
        </View>
      </View>
    </View>
  );
}

function SweepingLine() {
  const [at] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const useNativeDriver = Platform.OS !== 'web';
    const sweep = Animated.timing(at, {
      toValue: 200,
      duration: 2500,
      easing: Easing.linear,
      useNativeDriver,
    });
    const sweeping = Animated.loop(sweep);
    sweeping.start();
    return () => sweeping.stop();
  }, [at]);
  return <Animated.View style={[styles.line, { transform: [{ translateY: at }] }]} />;
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000000' },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  close: { width: 56, height: 48, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 17, fontWeight: 'bold', color: '#FFFFFF' },
  over: { ...StyleSheet.absoluteFill },
  veil: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  above: { flex: 1 },
  middle: { height: WINDOW, flexDirection: 'row' },
  below: { flex: 2, alignItems: 'center', paddingTop: 20 },
  window: { width: WINDOW, borderWidth: 1, borderColor: 'rgba(255, 255, 255, 0.7)' },
  line: { height: 2, backgroundColor: '#3DD068' },
  hint: { color: '#FFFFFF' },
});
