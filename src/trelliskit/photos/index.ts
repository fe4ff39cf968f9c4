export { deletePhoto, deleteWebPagePhotos, photoNameOf, photoUrlOf, readPhoto } from '../device/photos';
export { askPhotoSource, getPhotos, type PhotoSource, scaleDownPhoto, useAddPhotos } from './add';
export { PhotoGrid } from './PhotoGrid';
export { uploadAttachments, uploadPhotos } from './upload';
export { useOpenPictures, usePhotos } from './usePhotos';
