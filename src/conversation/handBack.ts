import { api } from '@/core/api';
import { isRefusal } from '@/core/http';
import { sameSession } from '@/core/late';
import { once } from '@/core/once';
import { onSignOut } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { discard, useOutbox } from '@/core/stores/outbox';
import { useStore } from '@/core/stores/store';
import { endWriting, wordsToSend, writingIn } from '@/core/stores/writing';
import { copyText } from '@/platform/copyText';
import { share } from '@/platform/downloads';
import { voiceTime } from '@/rules';
import { confirm } from '@/ui/overlays';
import { deleteNote, useWaitingNotes } from './voice/notes';

const written = () => Object.entries(useOutbox.getState().items).filter(([, { body }]) => body);
const recorded = () => useWaitingNotes.getState().notes.filter(({ failed }) => failed);

/** The server was asked about them: those that aren't among my chats are a nebula's, or only closed. */
const asked = new Set<string>();
onSignOut(() => asked.clear());

async function handBack(chatId: string) {
  if (asked.has(chatId)) return;
  asked.add(chatId);
  const current = sameSession();
  const page = await api.loadMessages(chatId);
  if (!current() || page.ok) return;
  // What couldn't be handed over waits for the next start: it would ask again with every message that comes.
  if (isRefusal(page) && !(await handBackFrom(chatId, current))) return;
  asked.delete(chatId);
}

/** Without a second button: whoever closes the dialog unread has their words all the same. */
const tell = (what: string, confirmLabel: string, quote?: string) =>
  confirm({
    title: "This wasn't sent",
    message: `You're no longer in that chat. ${what}`,
    quote,
    confirmLabel,
    cancelLabel: null,
  });

/** False when something couldn't be handed over. It stays here then. */
async function handBackFrom(chatId: string, current: () => boolean): Promise<boolean> {
  const items = written().filter(([, item]) => item.conversationId === chatId);
  const begun = wordsToSend(writingIn(chatId).text);
  const text = [...items.map(([, { body }]) => body), begun].filter(Boolean).join('\n\n');
  if (text) {
    await tell('Copy your words to keep them.', 'Copy text', text);
    if (!current() || !(await copyText(text))) return false;
    for (const [localId] of items) discard(localId);
    endWriting(chatId);
  }
  for (const note of recorded().filter((other) => other.chatId === chatId)) {
    const length = voiceTime(note.voice.durationMs);
    await tell(`Share your voice message (${length}) to keep it.`, 'Share');
    if (!current()) return false;
    try {
      await share(note, 'Voice message');
    } catch {
      return false;
    }
    deleteNote(note);
  }
  return true;
}

function look() {
  const { conversations, synced } = useStore.getState();
  if (!synced.conversations) return;
  const refused = written().filter(([, { status, offline }]) => status === 'failed' && !offline);
  const waiting = [
    ...refused.map(([, { conversationId }]) => conversationId),
    ...recorded().map(({ chatId }) => chatId),
  ];
  for (const chatId of waiting) if (!conversations[chatId]) handBack(chatId);
}

/** What is being written in the chat on screen as it's taken away. */
function handBackBegun(viewing: string | null, before: object, now: object) {
  const isTakenAway = viewing !== null && viewing in before && !(viewing in now);
  if (isTakenAway && wordsToSend(writingIn(viewing).text)) handBack(viewing);
}

/** Gives back what somebody wrote or recorded for a chat that they were taken out of: nothing leads there any more. */
export const handBackWords = once(() => {
  useOutbox.subscribe(look);
  useWaitingNotes.subscribe(look);
  useStore.subscribe(({ conversations, synced, viewing }, before) => {
    if (conversations === before.conversations && synced === before.synced) return;
    look();
    handBackBegun(viewing, before.conversations, conversations);
  });
  useCx.subscribe(({ chats, viewing }, before) => handBackBegun(viewing, before.chats, chats));
});
