export { chooseProfilePhoto } from './chooseProfilePhoto';
export { cropSquare, PhotoCropperHost } from './PhotoCropper';
export {
  type PhotoSource,
  type PickedMedia,
  type PickedPhoto,
  pickChatMedia,
  pickHeaderPhoto,
  pickSquarePhoto,
} from './pickPhotos';
