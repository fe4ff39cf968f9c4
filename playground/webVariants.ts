// Checks at compile time that each `.web` variant has all the exports of its native file. Renaming an export in only
// one of the two files then causes a type error.

type HasSameExports<_Native, _Web extends _Native> = true;

export type WebVariants = [
  HasSameExports<
    typeof import('../src/trelliskit/device/album'),
    typeof import('../src/trelliskit/device/album.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/device/clipboard'),
    typeof import('../src/trelliskit/device/clipboard.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/device/files'),
    typeof import('../src/trelliskit/device/files.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/device/focus'),
    typeof import('../src/trelliskit/device/focus.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/device/geolocation'),
    typeof import('../src/trelliskit/device/geolocation.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/device/pdfPage'),
    typeof import('../src/trelliskit/device/pdfPage.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/device/permissions'),
    typeof import('../src/trelliskit/device/permissions.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/device/photos'),
    typeof import('../src/trelliskit/device/photos.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/device/platform'),
    typeof import('../src/trelliskit/device/platform.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/device/taps'),
    typeof import('../src/trelliskit/device/taps.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/host/nativeModules'),
    typeof import('../src/trelliskit/host/nativeModules.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/screens/qrCamera'),
    typeof import('../src/trelliskit/screens/qrCamera.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/views/refresh'),
    typeof import('../src/trelliskit/views/refresh.web')
  >,
  HasSameExports<
    typeof import('../src/trelliskit/web/webPage'),
    typeof import('../src/trelliskit/web/webPage.web')
  >,
];
