import { NativeModules } from 'react-native';

/** What was written on the phone, by its path. */
export const phoneFiles = new Map<string, Buffer>();

const eventSource = { addListener() {}, removeListeners() {} };

/** What the libraries of src/trelliskit/device find on a phone, below their own scripts. */
Object.assign(NativeModules, {
  RNCWebViewModule: {},
  RNCameraKitModule: {},
  RNCImageCropPicker: { openCropper: async (photo: unknown) => photo },
  RNCGeolocation: eventSource,
  RNCCameraRollPermission: eventSource,
  RNCCameraRoll: { saveToCameraRoll: async () => ({}), ...eventSource },
  PermissionsAndroid: { checkPermission: async () => true, requestPermission: async () => 'granted' },
  ReactNativeBlobUtil: {
    getConstants: () => ({ DocumentDir: '/documents', SDCardDir: '/card', CacheDir: '/cache' }),
    async writeFile(path: string, encoding: BufferEncoding, data: string) {
      phoneFiles.set(path, Buffer.from(data, encoding));
    },
    async readFile(path: string, encoding: BufferEncoding) {
      const file = phoneFiles.get(path);
      if (!file) throw new Error('no such file');
      return file.toString(encoding);
    },
    exists: (path: string, tell: (exists: boolean) => void) => tell(phoneFiles.has(path)),
    unlink: (path: string, tell: (failure?: string) => void) =>
      tell(phoneFiles.delete(path) ? undefined : 'no such file'),
    fetchBlob() {},
    fetchBlobForm() {},
    ...eventSource,
  },
});
