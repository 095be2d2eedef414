export { chooseProfilePhoto } from './chooseProfilePhoto';
export { cropSquare } from './cropSquare';
export {
  type PhotoSource,
  type PickedMedia,
  type PickedPhoto,
  pickChatMedia,
  pickHeaderPhoto,
  pickSquarePhoto,
} from './pickPhotos';
