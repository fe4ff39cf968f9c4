export { deletePagePhotos, deletePhoto, photoName, photoUrl, readPhoto } from '../device/photos';
export { askPhotoSource, getPhotos, type PhotoSource, scaleDown, useAddPhotos } from './add';
export { PhotoGrid } from './PhotoGrid';
export { uploadAttachments, uploadPhotos } from './upload';
export { useOpenPictures, usePhotos } from './usePhotos';
