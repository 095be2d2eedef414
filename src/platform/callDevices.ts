// biome-ignore lint/correctness/useReactNativePlatformComponents: the browser has its own twin of this file
import { PermissionsAndroid } from 'react-native';
import type { DeviceAnswer } from './callDeviceAnswer';
import { nativeModule } from './nativeModule';

const { RECORD_AUDIO, CAMERA, BLUETOOTH_CONNECT } = PermissionsAndroid.PERMISSIONS;

/** Asks for the microphone, and for the camera and a headset in the same go. Only the microphone decides. */
export async function askForCallDevices(video: boolean): Promise<DeviceAnswer> {
  const answers = await PermissionsAndroid.requestMultiple([
    RECORD_AUDIO,
    ...(video ? [CAMERA] : []),
    ...(nativeModule?.hasHeadsetToAskFor?.() ? [BLUETOOTH_CONNECT] : []),
  ]);
  return answers[RECORD_AUDIO] === 'granted' ? 'granted' : 'refused';
}

export const askForCallCamera = async (): Promise<DeviceAnswer> =>
  (await PermissionsAndroid.request(CAMERA)) === 'granted' ? 'granted' : 'refused';
