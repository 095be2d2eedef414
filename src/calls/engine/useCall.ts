import { create } from 'zustand';
import type { Call, Person } from '@/core/records';
import { cxSay, useCx } from '@/core/stores/constellations';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { inForeground } from '@/platform/foreground';

/** One person in the call's room. */
export type CallTile = {
  userId: string;
  /** It's me. */
  local: boolean;
  /** Null while it's off. */
  camera: CallVideoTrack | null;
  /** Null unless they share their screen. */
  screen: CallVideoTrack | null;
  micMuted: boolean;
  speaking: boolean;
  /** Their network has gone: they neither hear nor are heard. */
  lost?: boolean;
};

export type IncomingCall = { call: Call; caller: Person | null };

export type VoiceNebulaRef = {
  constellationId: string;
  nebulaId: string;
  nebulaName: string;
  constellationName: string;
};

/** What belongs to the one call that this phone can be in. */
export type CurrentCall = {
  /** From when the server let me in until the call ends here. */
  call: Call | null;
  /** From the tap until the room is joined. */
  connecting: boolean;
  /** Since when its room can't be reached. */
  lostAt: number | null;
  /** Whose call it will be: until the server has let me in, this is all that is known. Null for a voice nebula. */
  chatId: string | null;
  /** Mine first. */
  tiles: CallTile[];
  /** What I want: the room follows. */
  micOn: boolean;
  /** What I say is for somebody else right now: until that ends, the microphone stays closed to the call. */
  isAside: boolean;
  cameraOn: boolean;
  frontCamera: boolean;
  /** The nebula whose call it is. */
  voice: VoiceNebulaRef | null;
};

type CallState = CurrentCall & {
  /** It rings for me. */
  incoming: IncomingCall | null;
  /** The call that I have just left: until the server has heard of it, it names me there. */
  leaving: string | null;
  /** A short notice. */
  toast: string | null;
};

export const noCall: CurrentCall = {
  call: null,
  connecting: false,
  lostAt: null,
  chatId: null,
  tiles: [],
  micOn: true,
  isAside: false,
  cameraOn: false,
  frontCamera: true,
  voice: null,
};

/** Its own screen shows it, from the tap on. A voice nebula is shown once I'm in. */
export const isShown = ({ call, chatId }: CurrentCall): boolean => call !== null || chatId !== null;

export const useCall = create<CallState>()(() => ({
  ...noCall,
  incoming: null,
  leaving: null,
  toast: null,
}));

useCx.subscribe(({ toast }, before) => {
  if (toast !== null && toast !== before.toast) useCall.setState({ toast: null });
});

const TOAST_MS = 4000;

let timer: ReturnType<typeof setTimeout> | undefined;

/** What the call has to say in passing, at the top of the window: further down one reads and writes. */
export function showToast(toast: string): void {
  // The night side's stands at the same place.
  cxSay(null);
  useCall.setState({ toast });
  timeToast();
}

/** Its time runs only while the app is in front: whoever has the phone in the pocket reads it when they take it out. */
export function timeToast(): void {
  clearTimeout(timer);
  if (inForeground()) timer = setTimeout(() => useCall.setState({ toast: null }), TOAST_MS);
}
