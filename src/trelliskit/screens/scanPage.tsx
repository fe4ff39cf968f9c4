import X from 'lucide-react-native/icons/x';
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, Platform, StatusBar, StyleSheet, Vibration, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { platform } from '../device/platform';
import { useService } from '../service';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { useHeader } from './header';
import { useLeave } from './navigation';
import { QrCamera } from './qrCamera';

const WINDOW = 260;

interface ScanPageProps {
  title: string;
  hint: string;
  /** Receives the first scanned code. Later codes are ignored. */
  read(text: string): void;
}

/** A full-screen QR code scanner. */
export function ScanPage({ title, hint, read }: ScanPageProps) {
  const { ask } = useService();
  const leave = useLeave();
  const { top } = useSafeAreaInsets();
  const done = useRef(false);
  useHeader({ hidden: true, background: '#000000' });
  const take = (text?: string | null) => {
    if (done.current) return;
    done.current = true;
    if (text) {
      Vibration.vibrate(500);
      return read(text);
    }
    ask({ title: '提示', text: '扫描失败，请将手机对准二维码重新尝试', buttons: ['确定'] }).then(() => {
      done.current = false;
    });
  };
  return (
    <View style={styles.page}>
      {/* Style the status bar here on Android. On iOS, `fitStatusBar` styles it, because all services share it. */}
      {platform === 'android' && <StatusBar barStyle="light-content" />}
      <View style={[styles.bar, { paddingTop: top }]}>
        <Pressable
          style={styles.close}
          onPress={() => leave()}
          accessibilityRole="button"
          accessibilityLabel="关闭"
        >
          <X size={24} color="#FFFFFF" />
        </Pressable>
        <Text style={styles.title}>{title}</Text>
        <View style={styles.close} />
      </View>
      <View style={styles.page}>
        <QrCamera read={take} style={StyleSheet.absoluteFill} />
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
            <Text style={styles.hint}>{hint}</Text>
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
