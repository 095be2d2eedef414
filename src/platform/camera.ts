/** A phone's camera is opened for one of them. */
export const takesPhotosAndVideos = () => false;

export {
  launchCameraAsync as openCamera,
  requestCameraPermissionsAsync as askForCamera,
} from 'expo-image-picker';
