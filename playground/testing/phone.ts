import { NativeModules } from 'react-native';

/** The mock file system: file contents by path. */
export const phoneFiles = new Map<string, Buffer>();

const filesIn = (folder: string) => [...phoneFiles.keys()].filter(path => path.startsWith(`${folder}/`));

const eventSource = { addListener() {}, removeListeners() {} };

/** The text last copied to the clipboard. */
export const copied = { text: '' };

/** Mocks native modules that the app's libraries need. */
Object.assign(NativeModules, {
  RNCWebViewModule: {},
  RNCameraKitModule: { checkDeviceCameraAuthorizationStatus: async () => true },
  RNCImageCropPicker: {
    openCropper: async (photo: unknown) => photo,
    async clean() {
      for (const path of filesIn('/card/files/Pictures')) phoneFiles.delete(path);
    },
  },
  RNCGeolocation: eventSource,
  RNCCameraRollPermission: eventSource,
  RNCClipboard: {
    setString(text: string) {
      copied.text = text;
    },
    ...eventSource,
  },
  RNCCameraRoll: { saveToCameraRoll: async () => ({}), ...eventSource },
  PermissionsAndroid: { checkPermission: async () => true, requestPermission: async () => 'granted' },
  ReactNativeBlobUtil: {
    getConstants: () => ({
      DocumentDir: '/documents',
      CacheDir: '/cache',
      SDCardDir: '/card/files',
      PictureDir: '/card/files/Pictures',
    }),
    /** Fails if base64 text contains line breaks, as on iOS. */
    async writeFile(path: string, encoding: BufferEncoding, data: string) {
      if (encoding === 'base64' && /\s/.test(data)) throw new Error('not valid base64');
      phoneFiles.set(path, Buffer.from(data, encoding));
    },
    async readFile(path: string, encoding: BufferEncoding) {
      const file = phoneFiles.get(path);
      if (!file) throw new Error('no such file');
      return file.toString(encoding);
    },
    exists: (path: string, callback: (exists: boolean) => void) => callback(phoneFiles.has(path)),
    cp(path: string, destination: string, callback: (failure?: string) => void) {
      const file = phoneFiles.get(path);
      if (file) phoneFiles.set(destination, file);
      callback(file ? undefined : 'no such file');
    },
    /** Fails if the destination exists, as on iOS. */
    mv(path: string, destination: string, callback: (failure?: string) => void) {
      const file = phoneFiles.get(path);
      if (!file || phoneFiles.has(destination)) return callback(file ? 'already there' : 'no such file');
      phoneFiles.delete(path);
      phoneFiles.set(destination, file);
      callback();
    },
    ls: async (folder: string) => filesIn(folder).map(path => path.slice(folder.length + 1)),
    /** Deletes a file, or a folder with all its contents. */
    unlink(path: string, callback: (failure?: string) => void) {
      const deletedPaths = [path, ...filesIn(path)].filter(deletedPath => phoneFiles.delete(deletedPath));
      callback(deletedPaths.length ? undefined : 'no such file');
    },
    fetchBlob() {},
    fetchBlobForm() {},
    ...eventSource,
  },
});
