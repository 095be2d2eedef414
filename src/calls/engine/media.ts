import { APP_SETTINGS } from '@/core/config';
import { keepScreenOn } from '@/core/device/native';
import { askForCallCamera } from '@/platform/callDevices';
import { inform } from '@/ui/overlays';
import { diag, errorText } from './diagnostics';
import { showToast, useCall } from './useCall';
import { currentVisit } from './visit';

export async function setMic(on: boolean): Promise<void> {
  useCall.setState({ micOn: on });
  await currentVisit()?.room?.followMic();
}

export async function setCamera(on: boolean): Promise<void> {
  const visit = currentVisit();
  if (on) {
    const answer = await askForCallCamera();
    if (currentVisit() !== visit) return;
    if (answer !== 'granted') {
      const why = answer === 'refused' ? `Allow it in ${APP_SETTINGS}.` : 'There is none here.';
      return inform("Quivel can't use your camera", why);
    }
  }
  useCall.setState({ cameraOn: on });
  keepScreenOn(on);
  await visit?.room?.followCamera();
}

/** Between the camera at the front and the one at the back. One that is off begins there next time. */
export async function flipCamera(): Promise<void> {
  const room = currentVisit()?.room;
  if (!room) return useCall.setState(({ frontCamera }) => ({ frontCamera: !frontCamera }));
  try {
    await room.flipCamera();
  } catch (error) {
    diag(`flip failed: ${errorText(error)}`);
    showToast("Couldn't switch cameras.");
  }
}
