import { APP_SETTINGS } from '@/core/config';
import type { DeviceAnswer } from '@/platform/callDeviceAnswer';
import { askForCallCamera, askForCallDevices } from '@/platform/callDevices';
import { keepScreenOn } from '@/platform/screenOn';
import { inform } from '@/ui/overlays';
import { diag, errorText } from './diagnostics';
import { showOngoing } from './ongoing';
import { showToast, useCall } from './useCall';
import { currentVisit } from './visit';

const ALLOW = `Allow it in ${APP_SETTINGS} to make calls.`;
const NO_MICROPHONE = "There is none here, or the page wasn't opened over https.";

export const tellNoMic = (answer: DeviceAnswer) =>
  inform("Quivel can't use your microphone", answer === 'refused' ? ALLOW : NO_MICROPHONE);

export async function setMic(on: boolean): Promise<void> {
  if (useCall.getState().isAside) return showToast("You're muted here while you record a voice message.");
  await switchMic(on);
}

async function switchMic(on: boolean) {
  const visit = currentVisit();
  if (on && visit?.listens) {
    const answer = await askForCallDevices(false);
    if (currentVisit() !== visit) return;
    if (answer !== 'granted') return tellNoMic(answer);
    visit.listens = false;
    // Only now does the phone let the call keep the microphone out of sight.
    const { call, cameraOn } = useCall.getState();
    if (call) showOngoing(call, cameraOn);
  }
  useCall.setState({ micOn: on });
  await visit?.room?.followMic();
}

/** What I say meanwhile isn't for the call: its room can hear me again only once the answer is called, with true. */
export async function speakAside(): Promise<(isHeard: boolean) => void> {
  const visit = currentVisit();
  if (!visit) return () => {};
  const wasOn = useCall.getState().micOn;
  const end = () => {
    if (currentVisit() === visit) useCall.setState({ isAside: false });
  };
  useCall.setState({ isAside: true });
  if (wasOn) await switchMic(false);
  if (useCall.getState().micOn) {
    end();
    throw new Error('still heard in the call');
  }
  return (isHeard) => {
    end();
    if (isHeard && wasOn && currentVisit() === visit) switchMic(true);
  };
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
  keepScreenOn('camera', on);
  // The phone lets a call keep the camera out of sight only if it was told of it.
  const { call } = useCall.getState();
  if (call) showOngoing(call, on);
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
