// biome-ignore lint/correctness/useReactNativePlatformComponents: the browser has its own twin of this file
import { PermissionsAndroid } from 'react-native';
import type { DeviceAnswer } from './callDeviceAnswer';

const { RECORD_AUDIO, CAMERA } = PermissionsAndroid.PERMISSIONS;

/** Asks for the microphone, and for the camera in the same go. Only the microphone decides. */
export async function askForCallDevices(video: boolean): Promise<DeviceAnswer> {
  const answers = await PermissionsAndroid.requestMultiple(video ? [RECORD_AUDIO, CAMERA] : [RECORD_AUDIO]);
  return answers[RECORD_AUDIO] === 'granted' ? 'granted' : 'refused';
}

export const askForCallCamera = async (): Promise<DeviceAnswer> =>
  (await PermissionsAndroid.request(CAMERA)) === 'granted' ? 'granted' : 'refused';
