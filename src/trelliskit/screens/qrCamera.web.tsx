import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '../views';
import { TextInput } from '../views/text';
import type { QrCameraProps } from './qrCameraProps';

/** The browser's substitute for the camera: a text input whose value is treated as the scanned code. */
export function QrCamera({ onScan, style }: QrCameraProps) {
  const [text, setText] = useState('');
  return (
    <View style={style}>
      <View style={styles.spaceAbove} />
      <View style={styles.scanWindow}>
        <TextInput
          style={styles.input}
          accessibilityLabel="二维码内容"
          placeholder="二维码内容"
          value={text}
          onChangeText={setText}
        />
        <Button text="识别" kind="main" onPress={() => onScan(text)} />
      </View>
      <View style={styles.spaceBelow} />
    </View>
  );
}

const styles = StyleSheet.create({
  // `ScanPage` draws a scan window over this component. `spaceAbove`, `spaceBelow` and `scanWindow` copy the window's
  // vertical position and height, so that the input appears inside the window.
  spaceAbove: { flex: 1 },
  spaceBelow: { flex: 2 },
  scanWindow: { width: 220, height: 260, alignSelf: 'center', justifyContent: 'center', gap: 16 },
  input: { height: 44, paddingHorizontal: 12, borderRadius: 8, backgroundColor: '#FFFFFF' },
});
