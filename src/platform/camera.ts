export {
  launchCameraAsync as openCamera,
  requestCameraPermissionsAsync as askForCamera,
} from 'expo-image-picker';
