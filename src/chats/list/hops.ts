import { onLive } from '@/core/live/bus';
import type { Message } from '@/core/records';
import { isMutedNow } from '@/core/serverTime';
import { useSession } from '@/core/session';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { isQuietNow } from '@/core/stores/quietHours';
import { useStore } from '@/core/stores/store';
import { inForeground } from '@/platform/foreground';

/** A burst of messages hops once, after its last one. */
const SETTLE_MS = 470;
/** Between two hops of one chat. */
const REST_MS = 4000;

const faces = new Map<string, Set<() => void>>();
const lastHops = new Map<string, number>();
let pending: string | null = null;
let timer: ReturnType<typeof setTimeout> | undefined;

/** Tells when the picture of a chat is to hop. Returns the function that stops it. */
export function onHop(chatId: string, hop: () => void): () => void {
  const hops = faces.get(chatId) ?? new Set();
  faces.set(chatId, hops.add(hop));
  return () => {
    hops.delete(hop);
    if (hops.size === 0 && faces.get(chatId) === hops) faces.delete(chatId);
  };
}

function wantsHop({ conversationId, senderId, event }: Message): boolean {
  const { viewing, myStatus, conversations } = useStore.getState();
  const chat = conversations[conversationId];
  return (
    usePhonePrefs.getState().hops &&
    inForeground() &&
    !event &&
    senderId !== useSession.getState().user?.id &&
    viewing !== conversationId &&
    myStatus?.status !== 'dnd' &&
    !isQuietNow() &&
    !(chat && isMutedNow(chat))
  );
}

function hopPending() {
  const chatId = pending;
  pending = null;
  const now = Date.now();
  if (!chatId || now - (lastHops.get(chatId) ?? Number.NEGATIVE_INFINITY) < REST_MS) return;
  lastHops.set(chatId, now);
  for (const hop of faces.get(chatId) ?? []) hop();
}

onLive((kind, payload) => {
  if (kind !== 'message:new' || !payload.counts || !wantsHop(payload.message)) return;
  pending = payload.message.conversationId;
  clearTimeout(timer);
  timer = setTimeout(hopPending, SETTLE_MS);
});
