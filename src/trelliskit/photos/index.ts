export { forgetPagePhotos, forgetPhoto, nameOfPhoto, photoNamed, readPhoto } from '../device/photos';
export { askPhotoSource, getPhotos, makeSmaller, type PhotoSource, useAddPhotos } from './add';
export { PhotoGrid } from './PhotoGrid';
export { sendAttachments, sendPhotos } from './send';
export { useOpenPictures, usePhotos } from './usePhotos';
