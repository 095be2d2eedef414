import { create } from 'zustand';
import { useCall } from '@/calls/engine/useCall';
import { playSound, vibrate } from '@/core/device/sounds';
import { onLive } from '@/core/live/bus';
import { once } from '@/core/once';
import type { Call, Person, SocialSnapshot } from '@/core/records';
import { onSignOut } from '@/core/session';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { isQuietNow } from '@/core/stores/quietHours';
import { useSocial } from '@/core/stores/social';
import { useStore } from '@/core/stores/store';
import { inForeground } from '@/platform/foreground';

type Alert = {
  /** Tells one alert from the next. */
  key: number;
  user: Person;
  /** Goes on after the name. */
  text: string;
  /** Free to hang out: worth a call. */
  hang: boolean;
};

const SHOWN_MS = 4500;
const HANG_SHOWN_MS = 15_000;

export const useFriendAlert = create<{ alert: Alert | null }>()(() => ({ alert: null }));

let timer: ReturnType<typeof setTimeout> | undefined;

export function hideFriendAlert() {
  clearTimeout(timer);
  useFriendAlert.setState({ alert: null });
}

onSignOut(hideFriendAlert);

/** What comes in quiet hours or while the app is away isn't kept for later. */
function show(user: Person, text: string, hang = false) {
  if (!inForeground() || isQuietNow()) return;
  if (useStore.getState().myStatus?.status !== 'dnd') {
    const prefs = usePhonePrefs.getState();
    if (prefs.sounds) playSound('message');
    if (prefs.vibrate) vibrate();
  }
  clearTimeout(timer);
  timer = setTimeout(hideFriendAlert, hang ? HANG_SHOWN_MS : SHOWN_MS);
  useFriendAlert.setState({ alert: { key: Date.now(), user, text, hang } });
}

/** Somebody I'm talking to has only lost the connection for a moment. */
const isInMyCall = (userId: string) =>
  useCall.getState().call?.members.some((one) => one.userId === userId && one.state === 'joined');

/** Whoever calls them, or is called, has the call's own buttons where the alert lies. */
function endInTheirCall({ call }: { call: Call | null }) {
  const { alert } = useFriendAlert.getState();
  if (alert && call?.members.some(({ userId }) => userId === alert.user.id)) hideFriendAlert();
}

/** The chat's own header tells it, and has to stay in reach: now is the time to call. */
function isInMyChat(userId: string) {
  const { viewing, conversations } = useStore.getState();
  return viewing !== null && conversations[viewing]?.partner?.id === userId;
}

/** Who reads that a friend is there opens their chat. */
function endInTheirChat() {
  const { alert } = useFriendAlert.getState();
  if (alert && isInMyChat(alert.user.id)) hideFriendAlert();
}

/** Somebody else was quicker, or the friend has changed their mind: a call would ring in vain. */
function endWithTheirTime({ hanging }: SocialSnapshot, before: SocialSnapshot) {
  const { alert } = useFriendAlert.getState();
  const isFree = (all: SocialSnapshot['hanging']) => all.some(({ userId }) => userId === alert?.user.id);
  if (alert?.hang && isFree(before.hanging) && !isFree(hanging)) hideFriendAlert();
}

export const startFriendAlerts = once(() => {
  useSocial.subscribe(endWithTheirTime);
  useCall.subscribe(endInTheirCall);
  useStore.subscribe(({ viewing }, before) => {
    if (viewing !== before.viewing) endInTheirChat();
  });
  onLive((kind, payload) => {
    if (kind === 'friend:online') {
      if (!isInMyCall(payload.id) && !isInMyChat(payload.id)) show(payload, 'is online');
    } else if (kind === 'friend:joined') show(payload, "joined Quivel from your invite. You're friends now!");
    else if (kind === 'friend:linked') show(payload, "added you with your invite link. You're friends now!");
    else if (kind === 'hang:ping') {
      const friend = useStore.getState().friends.friends.find(({ id }) => id === payload.userId);
      if (friend) show(friend, 'is free to hang for the next hour', true);
    }
  });
});
