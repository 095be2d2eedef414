export { cropSquare, PhotoCropperHost } from './PhotoCropper';
export {
  isPickingPhoto,
  type PhotoSource,
  type PickedMedia,
  type PickedPhoto,
  pickChatMedia,
  pickHeaderPhoto,
  pickSquarePhoto,
} from './pickPhotos';
