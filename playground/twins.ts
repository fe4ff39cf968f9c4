// Checks at compile time that each `.web` variant has all the exports of its native file. Renaming an export in only
// one of the two files then causes a type error.

type Twin<_Phone, _Browser extends _Phone> = true;

export type Twins = [
  Twin<typeof import('../src/trelliskit/device/album'), typeof import('../src/trelliskit/device/album.web')>,
  Twin<
    typeof import('../src/trelliskit/device/clipboard'),
    typeof import('../src/trelliskit/device/clipboard.web')
  >,
  Twin<typeof import('../src/trelliskit/device/files'), typeof import('../src/trelliskit/device/files.web')>,
  Twin<typeof import('../src/trelliskit/device/focus'), typeof import('../src/trelliskit/device/focus.web')>,
  Twin<
    typeof import('../src/trelliskit/device/geolocation'),
    typeof import('../src/trelliskit/device/geolocation.web')
  >,
  Twin<
    typeof import('../src/trelliskit/device/pdfPage'),
    typeof import('../src/trelliskit/device/pdfPage.web')
  >,
  Twin<
    typeof import('../src/trelliskit/device/permissions'),
    typeof import('../src/trelliskit/device/permissions.web')
  >,
  Twin<
    typeof import('../src/trelliskit/device/photos'),
    typeof import('../src/trelliskit/device/photos.web')
  >,
  Twin<
    typeof import('../src/trelliskit/device/platform'),
    typeof import('../src/trelliskit/device/platform.web')
  >,
  Twin<typeof import('../src/trelliskit/device/taps'), typeof import('../src/trelliskit/device/taps.web')>,
  Twin<
    typeof import('../src/trelliskit/host/nativeModules'),
    typeof import('../src/trelliskit/host/nativeModules.web')
  >,
  Twin<
    typeof import('../src/trelliskit/screens/qrCamera'),
    typeof import('../src/trelliskit/screens/qrCamera.web')
  >,
  Twin<
    typeof import('../src/trelliskit/views/refresh'),
    typeof import('../src/trelliskit/views/refresh.web')
  >,
  Twin<typeof import('../src/trelliskit/web/webPage'), typeof import('../src/trelliskit/web/webPage.web')>,
];
