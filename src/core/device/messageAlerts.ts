/*
 * Listens to live events and decides for each new message whether to read it out and whether to
 * sound or vibrate. The two decisions are independent: reading out depends on the chat being open,
 * while an alert needs an undisturbed user and the rules for chats or nebulas. Alerts that pass
 * end in `alert`, which spaces them by one shared time.
 */
import { announce } from '@/platform/announce';
import { inForeground } from '@/platform/foreground';
import { mentionsMe, shortBody } from '@/rules';
import { onLive } from '../live/bus';
import type { Message } from '../records';
import { isMutedNow } from '../serverTime';
import { useSession } from '../session';
import { useCx } from '../stores/constellations';
import { heldIn } from '../stores/messages';
import { usePhonePrefs } from '../stores/phonePrefs';
import { isQuietNow } from '../stores/quietHours';
import { useStore } from '../stores/store';
import { playSound, vibrate } from './sounds';

const SPACING_MS = 1500;

let lastAlert = 0;

/** Chats and nebulas share the spacing. It counts with sound and vibration off, too. */
function alert(sound: 'message' | 'constellation'): void {
  const now = Date.now();
  // A refused alert leaves `lastAlert` as it was, so a steady stream still sounds: after one at 0
  // ms, 1000 ms is refused and 1600 ms passes.
  if (now - lastAlert < SPACING_MS) return;
  lastAlert = now;
  const prefs = usePhonePrefs.getState();
  if (prefs.sounds) playSound(sound);
  if (prefs.vibrate) vibrate();
}

const isUndisturbed = () => inForeground() && useStore.getState().myStatus?.status !== 'dnd' && !isQuietNow();

const namesMe = (message: Message) => mentionsMe(message, useSession.getState().user?.id ?? '');

function alertsInChat(message: Message): boolean {
  const chat = useStore.getState().conversations[message.conversationId];
  // A chat that isn't in the store counts as not muted.
  return !chat || !isMutedNow(chat) || namesMe(message);
}

function alertsInNebula(message: Message): boolean {
  const { viewing, chats, details } = useCx.getState();
  const isMine = message.senderId === useSession.getState().user?.id;
  // Stands before the mention check, so even a mention stays silent in the nebula on screen.
  if (isMine || message.event || viewing === message.conversationId) return false;
  // Comes before any mute or level is looked at, so a mention of me overrides them.
  if (namesMe(message)) return true;
  const place = chats[message.conversationId];
  const detail = place && details[place.constellationId];
  const nebula = detail?.nebulas.find(({ id }) => id === place?.nebulaId);
  // Without the constellation at hand, only mentions are sure to be wanted.
  if (!detail || !nebula || isMutedNow(nebula)) return false;
  const { notify, notifications } = detail.me;
  // The nebula's own level wins and null falls back to the constellation's: null under `mentions`
  // is silent, `all` under `none` sounds. A muted constellation silences both.
  return (nebula.notify ?? notify) === 'all' && !(notifications && isMutedNow(notifications));
}

/** Whoever listens to the open chat hears what comes in. */
function readOut(message: Message): void {
  const { senderId, event, body } = message;
  const chatId = heldIn(message);
  const { viewing, people } = useStore.getState();
  const isOpen = viewing === chatId || useCx.getState().viewing === chatId;
  if (!isOpen || event || senderId === useSession.getState().user?.id) return;
  announce(`${people[senderId]?.displayName ?? 'Someone'}: ${shortBody(body) || 'attachment'}`);
}

/** While the app is in front, new messages sound here; otherwise the phone's notifications do it. */
export function startMessageAlerts(): void {
  onLive((kind, payload) => {
    if (kind === 'message:new') readOut(payload.message);
    if (kind === 'nebula:message') readOut(payload);
    // Messages in threads are read out only; neither alert below takes this kind.
    if (kind === 'cx' && payload.type === 'thread:message') readOut(payload.message);
    if (kind === 'message:new' && payload.counts && isUndisturbed() && alertsInChat(payload.message)) {
      alert('message');
    }
    if (kind === 'nebula:message' && isUndisturbed() && alertsInNebula(payload)) alert('constellation');
  });
}
