import { Suspense, useRef } from 'react';
import { Camera, type CameraApi, CameraType } from 'react-native-camera-kit';
import type { QrCameraProps } from './qrCameraProps';

/** The back camera's picture; tells each QR code that it sees. */
export function QrCamera({ read, style }: QrCameraProps) {
  // The camera writes to its properties, which only one that is given a ref may do in development.
  const camera = useRef<CameraApi>(null);
  return (
    <Suspense fallback={null}>
      <Camera
        ref={camera}
        style={style}
        cameraType={CameraType.Back}
        flashMode="auto"
        scanBarcode
        allowedBarcodeTypes={['qr']}
        onReadCode={({ nativeEvent }) => read(nativeEvent.codeStringValue)}
      />
    </Suspense>
  );
}
