import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { api } from '@/core/api';
import { pauseVoice } from '@/core/device/voiceNotes';
import { refreshSocial, useSocial } from '@/core/stores/social';
import { forgetBroadcast, hasChosenBroadcast } from '@/navigation';
import { setupWebRTC } from '@/platform/callAudio';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { isUuid } from '@/rules';
import type { BroadcastRoom } from '../engine/broadcastRoom';
import { loadRoom } from '../engine/loadRoom';
import { isShown, useCall } from '../engine/useCall';
import { keepWatchAudio } from './watchAudio';

type Visit = {
  state: 'joining' | 'waiting' | 'watching' | 'ended' | 'problem';
  problem: string;
  screen: CallVideoTrack | null;
  /** The list of those who are live was fetched since I'm here. */
  isListKnown: boolean;
};

const arriving: Visit = { state: 'joining', problem: '', screen: null, isListKnown: false };
const NO_CONNECTION = "Couldn't connect to the broadcast. Check your connection and try again.";

/**
 * Watches somebody's screen for as long as it's shown here. Whoever came by a link is asked first: there may be sound, and
 * the others see that somebody watches.
 */
export function useBroadcast(hostId: string) {
  const [visit, setVisit] = useState(arriving);
  const [muted, setMuted] = useState(false);
  const [isChosen, setChosen] = useState(() => !isUuid(hostId) || hasChosenBroadcast(hostId));
  const current = useRef<ReturnType<typeof visitBroadcast>>(null);
  useEffect(() => {
    if (!isChosen) return;
    current.current = visitBroadcast(hostId, setVisit);
    return () => current.current?.leave();
  }, [hostId, isChosen]);
  useEffect(() => forgetBroadcast, []);
  const isHushed = useIsHushed();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit is told anew
  useEffect(() => current.current?.setMuted(muted || isHushed), [muted, isHushed, hostId, isChosen]);

  const broadcast = useSocial((s) => s.broadcasts.find(({ userId }) => userId === hostId));
  const [wasListed, setWasListed] = useState(false);
  if (broadcast && !wasListed) setWasListed(true);
  const isOff = !broadcast && (wasListed || visit.isListKnown);
  const state = isChosen ? visit.state : 'asking';
  const isOver = isOff && (state === 'asking' || state === 'waiting' || state === 'watching');
  return {
    ...visit,
    state: isOver ? 'ended' : state,
    watch: () => setChosen(true),
    broadcast,
    muted,
    setMuted,
  };
}

/** A call rings, or covers the broadcast: nobody would see what they hear there, nor how to end it. */
function useIsHushed() {
  const isInFront = useIsFocused();
  const rings = useCall(({ incoming }) => incoming !== null);
  return useCall(isShown) ? !isInFront : rings;
}

/** The way from the first request until the screen is left. Nothing that comes later is shown, or stays open. */
function visitBroadcast(hostId: string, show: (visit: Visit) => void) {
  let visit = arriving;
  let isLeft = false;
  let isMuted = false;
  let room: BroadcastRoom | undefined;
  let stopAudio: (() => void) | undefined;

  function change(to: Partial<Visit>) {
    if (isLeft) return;
    visit = { ...visit, ...to };
    show(visit);
  }
  function leave() {
    isLeft = true;
    room?.leave();
    stopAudio?.();
    stopAudio = undefined;
  }

  async function join() {
    if (!isUuid(hostId)) return change({ state: 'ended' });
    const loading = loadRoom();
    // Whether it came is looked at below.
    loading.catch(() => {});
    const access = await api.watchBroadcast(hostId);
    if (isLeft) return;
    if (!access.ok) {
      return change({ state: access.error === 'not_found' ? 'ended' : 'problem', problem: access.message });
    }
    refreshSocial().then((isListKnown) => change({ isListKnown }));
    pauseVoice();
    try {
      const { broadcastRoom } = await loading;
      await setupWebRTC();
      if (isLeft) return;
      stopAudio = await keepWatchAudio();
      if (isLeft) return leave();
      room = broadcastRoom(hostId, {
        onScreen: (screen) => change({ screen, state: screen ? 'watching' : 'waiting' }),
        onHostLeft: () => change({ state: 'ended' }),
        onDisconnected() {
          if (visit.state === 'waiting' || visit.state === 'watching') change({ state: 'ended' });
        },
      });
      room.setMuted(isMuted);
      await room.join(access.data);
    } catch {
      return change({ state: 'problem', problem: NO_CONNECTION });
    }
    if (isLeft) return leave();
    if (visit.state === 'joining') change({ state: 'waiting' });
  }

  join();
  return {
    leave,
    setMuted(muted: boolean) {
      isMuted = muted;
      room?.setMuted(muted);
    },
  };
}
