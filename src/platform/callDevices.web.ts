import type { DeviceAnswer } from './callDeviceAnswer';

/** A browser asks when a device is opened, so it's opened for a moment. */
async function ask(wanted: MediaStreamConstraints): Promise<DeviceAnswer> {
  // Over plain http a page has no devices at all.
  if (!navigator.mediaDevices) return 'missing';
  try {
    const stream = await navigator.mediaDevices.getUserMedia(wanted);
    for (const track of stream.getTracks()) track.stop();
    return 'granted';
  } catch (error) {
    const name = error instanceof DOMException ? error.name : '';
    if (name === 'NotAllowedError') return 'refused';
    // Another program may hold it, and let go of it by the time it's needed.
    return name === 'NotFoundError' ? 'missing' : 'granted';
  }
}

/** Asks for the microphone, and for the camera in the same go. Only the microphone decides. */
export async function askForCallDevices(video: boolean): Promise<DeviceAnswer> {
  const both = video ? await ask({ audio: true, video: true }) : 'refused';
  return both === 'granted' ? both : ask({ audio: true });
}

export const askForCallCamera = () => ask({ video: true });
