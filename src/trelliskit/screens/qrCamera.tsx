import { Suspense, useRef } from 'react';
import { Camera, type CameraApi, CameraType } from 'react-native-camera-kit';
import type { QrCameraProps } from './qrCameraProps';

/** The back camera's preview. Calls `onScan` with each QR code that it detects. */
export function QrCamera({ onScan, style }: QrCameraProps) {
  // Keep this ref, although nothing reads it. `Camera` mutates its props, but React freezes props in development.
  // Passing a ref makes React give `Camera` an unfrozen copy of the props.
  const camera = useRef<CameraApi>(null);
  return (
    <Suspense fallback={null}>
      <Camera
        ref={camera}
        style={style}
        cameraType={CameraType.Back}
        flashMode="auto"
        resizeMode="cover" // on iOS, the picture wouldn't fill the view by default
        scanBarcode
        allowedBarcodeTypes={['qr']}
        onReadCode={({ nativeEvent }) => onScan(nativeEvent.codeStringValue)}
      />
    </Suspense>
  );
}
