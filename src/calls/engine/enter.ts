import { api, cx } from '@/core/api';
import {
  callKitAnsweredInApp,
  cancelCallNotification,
  isLocked,
  showOverLockScreen,
  unlock,
} from '@/core/device/native';
import { startLoop } from '@/core/device/sounds';
import { pauseVoice } from '@/core/device/voiceNotes';
import type { ApiResult } from '@/core/http';
import { keepConnected } from '@/core/live/connection';
import type { RoomAccess } from '@/core/records';
import { setCall } from '@/core/stores/calls';
import { useCx } from '@/core/stores/constellations';
import { dmWith } from '@/core/stores/dmWith';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { refreshCalls } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { arriveInVoice, flyToVoice, openCall } from '@/navigation';
import { playAloud } from '@/platform/callAudio';
import { askForCallCamera, askForCallDevices } from '@/platform/callDevices';
import { holdAudioForCallKit, releaseAudioForCallKit } from '@/platform/systemCalls';
import { inSentence } from '@/rules';
import { closeDialogs } from '@/ui/layers/layers';
import { confirm, inform } from '@/ui/overlays';
import { askIn, untilOut } from './askIn';
import { diag, errorText, reportCall } from './diagnostics';
import { follow, hasMe, isOver } from './follow';
import { closeIncoming } from './incoming';
import { endCallHere, hangUp, tellLeft, wasLeft } from './leave';
import { loadRoom } from './loadRoom';
import { setCamera, tellNoMic } from './media';
import { showOngoing } from './ongoing';
import { useCall, type VoiceNebulaRef } from './useCall';
import { beginVisit, currentVisit } from './visit';

type Way = {
  ask: () => Promise<ApiResult<RoomAccess>>;
  video: boolean;
  /** False for who begins by listening: the microphone isn't even asked for before they say so. */
  mic?: boolean;
  /** The call is new, and rings for others. */
  ringsOut?: boolean;
  /** Of a chat's call. */
  chatId?: string | null;
  voice?: VoiceNebulaRef | null;
};

/** Every way into a call leads through here, one at a time: a second tap does nothing. */
async function enter({
  ask,
  video,
  mic = true,
  ringsOut = false,
  chatId = null,
  voice = null,
}: Way): Promise<void> {
  if (useCall.getState().connecting) return;
  if (useCall.getState().call) return inform("You're already in a call", 'Hang up first to start another.');
  const visit = beginVisit(!mic);
  const stands = () => currentVisit() === visit;
  useCall.setState({ connecting: true, cameraOn: video, micOn: mic, chatId, voice });
  if (chatId) {
    closeDialogs();
    openCall();
  }

  if (mic) {
    const answer = await askForCallDevices(video);
    if (!stands()) return;
    if (answer !== 'granted') {
      endCallHere();
      return tellNoMic(answer);
    }
  } else if (video) {
    await askForCallCamera();
    if (!stands()) return;
  }
  keepConnected('call', true);
  const loading = loadRoom();
  // Whether it came is looked at below.
  loading.catch(() => {});

  await untilOut();
  if (!stands()) return;
  const answer = await askIn(visit, { ask, chatId });
  if (!answer) return;
  const { result, news } = answer;
  if (!result.ok) {
    endCallHere();
    // It may be over, though nothing told so.
    refreshCalls();
    const title = voice ? "Couldn't join voice" : "Couldn't connect the call";
    return inform(result.error === 'conflict' ? "Can't call right now" : title, result.message);
  }
  const { call } = result.data;
  pauseVoice();
  useCall.setState({ call });
  if (news && (hasMe(news) || isOver(news))) follow(news);
  else setCall(call);
  if (!stands()) return;
  // Another one that began to ring meanwhile.
  closeIncoming(false);
  if (voice) {
    closeDialogs();
    arriveInVoice(voice);
  }

  try {
    await (await loading).joinRoom(visit, result.data, video);
  } catch (error) {
    if (!stands()) return;
    reportCall(`couldn't connect: ${errorText(error)}`);
    tellLeft(call.id);
    return endCallHere("Couldn't connect the call. Check your connection.");
  }
  if (!stands()) return;
  useCall.setState({ connecting: false });
  const isRinging = useCall.getState().call?.members.some(({ state }) => state === 'ringing');
  if (!ringsOut || !isRinging || visit.room?.hasOthers() || !usePhonePrefs.getState().sounds) return;
  visit.isWaiting = true;
  visit.stopTone = startLoop('outgoing');
}

/**
 * The call that I'm in on another device would end as soon as I get in here. To take over that very call is no question.
 * `place` is a chat or a voice nebula.
 */
async function leavesElsewhere(place: string): Promise<boolean> {
  const { call: here, connecting } = useCall.getState();
  if (here || connecting) return true;
  const { calls } = useStore.getState();
  const { chats } = useCx.getState();
  const isElsewhere = Object.values(calls).some(
    (call) =>
      hasMe(call) &&
      !wasLeft(call) &&
      call.conversationId !== place &&
      chats[call.conversationId]?.nebulaId !== place,
  );
  if (!isElsewhere) return true;
  const message = "You're in it on another device.";
  return confirm({ title: 'Leave your call?', message, confirmLabel: 'Switch' });
}

/** With people in `ring`, only they are rung. A call that the chat has already is joined. */
export async function startCallIn(chatId: string, video: boolean, ring?: string[]): Promise<void> {
  const running = useStore.getState().calls[chatId];
  // One that I have just left may stand there for another moment.
  if (running && !hasMe(running)) return joinCallIn(chatId, video);
  if (!(await leavesElsewhere(chatId))) return;
  return enter({ ask: () => api.startCall(chatId, video, ring), video, ringsOut: true, chatId });
}

export async function joinCallIn(chatId: string, video: boolean): Promise<void> {
  const call = useStore.getState().calls[chatId];
  if (!call) return inform('That call is over');
  if (!(await leavesElsewhere(chatId))) return;
  return enter({ ask: () => api.joinCall(call.id), video, chatId });
}

/** Takes over a call that I'm in on another device. Nothing tells whether I have turned the camera off there. */
export const moveCallHere = (chatId: string): Promise<void> => joinCallIn(chatId, false);

/** Whom I talk to, or ring right now. In a voice nebula one may want to talk to somebody alone. */
function isInMyCall(userId: string): boolean {
  const { call, voice } = useCall.getState();
  const member = call?.members.find((one) => one.userId === userId);
  return !voice && (member?.state === 'joined' || member?.state === 'ringing');
}

/** Calls somebody in the direct chat with them, which may have to be made first. In a call with them, it leads back there. */
export async function startCallWith(
  userId: string,
  video: boolean,
  failure = "Couldn't start the call",
): Promise<void> {
  if (isInMyCall(userId)) return openCall();
  const result = await dmWith(userId);
  if (!result.ok) return inform(failure, result.message);
  return startCallIn(result.data, video);
}

export type Devices = { mic?: boolean; video?: boolean };

/** Drops into the call of a voice nebula, with the microphone and the camera as they are wanted. */
export async function joinVoiceNebula(
  voice: VoiceNebulaRef,
  { mic = true, video = false }: Devices = {},
): Promise<void> {
  const { call, voice: current } = useCall.getState();
  if (call && current?.nebulaId === voice.nebulaId) return flyToVoice();
  if (call) {
    const agreed = await confirm({
      title: current ? `Leave ${inSentence(current.nebulaName)}?` : 'Leave your call?',
      message: `You'll join ${inSentence(voice.nebulaName)} instead.`,
      confirmLabel: 'Switch',
    });
    if (!agreed) return;
    await hangUp();
  } else if (!(await leavesElsewhere(voice.nebulaId))) return;
  return enter({ ask: () => cx.joinVoice(voice.constellationId, voice.nebulaId), video, mic, voice });
}

/** `fromSystem`: on a call screen of the system's own, which knows of it. */
export async function answer(video: boolean, fromSystem = false): Promise<void> {
  const { incoming } = useCall.getState();
  if (!incoming) return;
  const { id, conversationId: chatId } = incoming.call;
  const isHidden = isLocked();
  // A locked phone hides the app from here on, and gives no microphone to what begins out of sight.
  showOngoing(incoming.call, video);
  closeIncoming(true);
  cancelCallNotification(id);
  if (!fromSystem) callKitAnsweredInApp(id);
  if (!isHidden) showOverLockScreen(false);
  const audio = fromSystem && (await holdAudioForCallKit());
  const entering = enter({ ask: () => api.answerCall(id), video: video && !isHidden, chatId });
  const visit = currentVisit();
  if (isHidden) {
    // Behind the lock nobody could turn its camera off, nor its sound down.
    unlock().then(() => {
      if (currentVisit() !== visit) return;
      playAloud();
      if (video) setCamera(true);
    });
  }
  await entering;
  if (audio) diag(`callkit audio: ${audio}`);
  if (!useCall.getState().call) await releaseAudioForCallKit();
}
