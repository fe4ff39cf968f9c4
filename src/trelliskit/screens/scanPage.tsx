import X from 'lucide-react-native/icons/x';
import { useEffect, useRef, useState } from 'react';
import { Animated, AppState, Easing, Platform, StatusBar, StyleSheet, Vibration, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ensurePermission, hasPermission, isCameraRefusedOnIos } from '../device/permissions';
import { deviceOS } from '../device/platform';
import { showPermissionHelp } from '../overlay/permission';
import { useService } from '../service';
import { useMount } from '../service/hooks';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { useHeader } from './header';
import { useCloseScreen } from './navigation';
import { QrCamera } from './qrCamera';

const SCAN_WINDOW_SIZE = 260;

interface ScanPageProps {
  title: string;
  instruction: string;
  /** Receives the first scanned code. Later codes are ignored. */
  onScan(text: string): void;
}

/** A full-screen QR code scanner. */
export function ScanPage({ title, instruction, onScan }: ScanPageProps) {
  const { service, showDialog } = useService();
  const closeScreen = useCloseScreen();
  const { top } = useSafeAreaInsets();
  const hasScanned = useRef(false);
  useHeader({ hidden: true, background: '#000000' });
  // On Android, show the camera's preview only once the user has allowed access. A preview shown earlier stays black.
  const [isCameraAllowed, setCameraAllowed] = useState(deviceOS === 'ios');
  useMount(() => {
    ensurePermission('camera')
      .catch(() => false)
      .then(isAllowed => (isAllowed ? setCameraAllowed(true) : showPermissionHelp(service)));
    isCameraRefusedOnIos()
      .catch(() => false)
      .then(isRefused => (isRefused ? showPermissionHelp(service) : undefined));
    // The user may allow access in the system settings and then return.
    const subscription = AppState.addEventListener('change', async () => {
      if (await hasPermission('camera').catch(() => false)) setCameraAllowed(true);
    });
    return () => subscription.remove();
  });
  const handleCode = (text?: string | null) => {
    if (hasScanned.current) return;
    hasScanned.current = true;
    if (text) {
      Vibration.vibrate(500);
      return onScan(text);
    }
    showDialog({ title: '提示', text: '扫描失败，请将手机对准二维码重新尝试', buttons: ['确定'] }).then(
      () => {
        hasScanned.current = false;
      },
    );
  };
  return (
    <View style={styles.page}>
      {/* Makes the status bar's text light on Android. On iOS, `useHeader` does so, because `background` is dark. */}
      {deviceOS === 'android' && <StatusBar barStyle="light-content" />}
      <View style={[styles.bar, { paddingTop: top }]}>
        <Pressable
          style={styles.closeButton}
          onPress={() => closeScreen()}
          accessibilityRole="button"
          accessibilityLabel="关闭"
        >
          <X size={24} color="#FFFFFF" />
        </Pressable>
        <Text style={styles.title}>{title}</Text>
        <View style={styles.closeButton} />
      </View>
      <View style={styles.page}>
        {isCameraAllowed && <QrCamera onScan={handleCode} style={StyleSheet.absoluteFill} />}
        <View style={styles.overlay} pointerEvents="none">
          <View style={[styles.shade, styles.shadeAbove]} />
          <View style={styles.windowRow}>
            <View style={styles.shade} />
            <View style={styles.scanWindow}>
              <ScanLine />
            </View>
            <View style={styles.shade} />
          </View>
          <View style={[styles.shade, styles.shadeBelow]}>
            <Text style={styles.instruction}>{instruction}</Text>
          </View>
        </View>
      </View>
    </View>
  );
}

function ScanLine() {
  const [offset] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const useNativeDriver = Platform.OS !== 'web';
    const animation = Animated.timing(offset, {
      toValue: 200,
      duration: 2500,
      easing: Easing.linear,
      useNativeDriver,
    });
    const loop = Animated.loop(animation);
    loop.start();
    return () => loop.stop();
  }, [offset]);
  return <Animated.View style={[styles.scanLine, { transform: [{ translateY: offset }] }]} />;
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000000' },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  closeButton: { width: 56, height: 48, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 17, fontWeight: 'bold', color: '#FFFFFF' },
  overlay: { ...StyleSheet.absoluteFill },
  shade: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  shadeAbove: { flex: 1 },
  windowRow: { height: SCAN_WINDOW_SIZE, flexDirection: 'row' },
  shadeBelow: { flex: 2, alignItems: 'center', paddingTop: 20 },
  scanWindow: { width: SCAN_WINDOW_SIZE, borderWidth: 1, borderColor: 'rgba(255, 255, 255, 0.7)' },
  scanLine: { height: 2, backgroundColor: '#3DD068' },
  instruction: { color: '#FFFFFF' },
});
