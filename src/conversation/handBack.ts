import { isRefusal } from '@/core/http';
import { sameSession } from '@/core/late';
import { onLive } from '@/core/live/bus';
import { localFileOf } from '@/core/localFiles';
import { once } from '@/core/once';
import { keptFresh } from '@/core/oneAtATime';
import type { VoiceNote } from '@/core/records';
import { serverNow } from '@/core/serverTime';
import { onSignOut } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { askForMessages, chatOfThread } from '@/core/stores/history';
import { onRemovedFrom } from '@/core/stores/leaving';
import { chatMessages } from '@/core/stores/messages';
import { discard, useOutbox } from '@/core/stores/outbox';
import { useStore } from '@/core/stores/store';
import { useThreads } from '@/core/stores/threads';
import { allWords, changeWriting, type Scheduled, useWriting, writingIn } from '@/core/stores/writing';
import { copyText } from '@/platform/copyText';
import { isThere, share } from '@/platform/downloads';
import { voiceTime } from '@/rules';
import { type ConfirmOptions, confirm } from '@/ui/overlays';
import { filesOf } from './uploads/tray';
import { removeFile } from './uploads/uploads';
import { deleteNote, notesOf } from './voice/notes';

/** By place, which is a chat or a thread: what was sent there and didn't arrive. */
const messagesTo = (place: string) =>
  Object.entries(useOutbox.getState().items).filter(([, item]) => item.conversationId === place);

/** The list is as old as the last look at that chat: what was due since has gone out. */
const isUnsent = ({ body, sendAt, failed, edited = body }: Scheduled) =>
  !!failed || edited !== body || Date.parse(sendAt) > serverNow();

const wordsIn = (place: string): string[] => [
  ...messagesTo(place).map(([, { body }]) => body),
  allWords(writingIn(place)),
  ...(writingIn(place).scheduled ?? []).filter(isUnsent).map(({ edited, body }) => edited ?? body),
];

type LeftFile = { uri: string; name: string; voice?: VoiceNote | null; isOnlyHere?: boolean };

function filesIn(place: string): LeftFile[] {
  const sent = messagesTo(place).flatMap(
    ([localId]) => chatMessages(place).list.find(({ id }) => id === localId)?.attachments ?? [],
  );
  const held = sent.flatMap((file) => {
    const uri = localFileOf(file.id);
    return uri ? { ...file, uri } : [];
  });
  return [...held, ...filesOf(place), ...notesOf(place)];
}

/** Without a second button, whoever closes the dialog unread has what it's about all the same. */
const tell = (what: string, options: Partial<ConfirmOptions>) =>
  confirm({
    title: "This wasn't sent",
    message: `You can't write there any more. ${what}`,
    cancelLabel: null,
    ...options,
  });

/** False when something couldn't be handed over. It stays here then. */
async function handBack(places: string[], current: () => boolean): Promise<boolean> {
  const words = places.flatMap(wordsIn).filter(Boolean).join('\n\n');
  if (words) {
    await tell('Copy your words to keep them.', { quote: words, confirmLabel: 'Copy text' });
    if (!current() || !(await copyText(words))) return false;
  }
  const files: LeftFile[] = [];
  for (const file of places.flatMap(filesIn)) if (await isThere(file.uri)) files.push(file);
  const [file, ...others] = files;
  if (file) {
    const one = file.voice ? `your voice message (${voiceTime(file.voice.durationMs)})` : file.name;
    const what = others.length > 0 ? `your ${files.length} files to keep them` : `${one} to keep it`;
    // What was picked is still where it came from.
    const mayGo = files.every(({ voice, isOnlyHere }) => !voice && !isOnlyHere);
    const isWanted = await tell(`Share ${what}.`, {
      confirmLabel: 'Share',
      ...(mayGo && { cancelLabel: 'Cancel' }),
    });
    if (!current()) return false;
    try {
      if (isWanted || !mayGo) for (const file of files) await share(file, file.name);
    } catch {
      return false;
    }
  }
  for (const place of places) forget(place);
  return true;
}

function forget(place: string) {
  for (const [localId] of messagesTo(place)) discard(localId);
  for (const { key } of filesOf(place)) removeFile(place, key);
  for (const note of notesOf(place)) deleteNote(place, note);
  changeWriting(place, () => writingIn(''));
}

/** Whether I'm there for certain. */
function isMine(place: string): boolean {
  const { chats } = useCx.getState();
  const within = chatOfThread(place);
  if (within) return within in chats && place in useThreads.getState();
  return place in chats || place in useStore.getState().conversations;
}

/** The server knows them, or what was begun there couldn't be handed over and waits for the next start. */
const asked = new Set<string>();
onSignOut(() => asked.clear());

/** Asks about those places where something was begun and that nobody here knows: some are only closed. */
const look = keptFresh(async (current) => {
  if (!useStore.getState().synced.conversations) return true;
  const refused = Object.values(useOutbox.getState().items).filter(
    ({ status, offline }) => status === 'failed' && !offline,
  );
  const places = new Set([
    ...Object.keys(useWriting.getState()),
    ...refused.map(({ conversationId }) => conversationId),
  ]);
  const gone: string[] = [];
  let isAnswered = true;
  for (const place of places) {
    if (isMine(place)) asked.delete(place);
    else if (!asked.has(place)) {
      const page = await askForMessages(place);
      if (!current()) return false;
      if (page.ok) asked.add(place);
      else if (isRefusal(page)) gone.push(place);
      else isAnswered = false;
    }
  }
  if (!(await handBack(gone, current))) for (const place of gone) asked.add(place);
  return isAnswered;
});

/**
 * Whoever is taken out of a chat gets back what was begun there, and in its threads, wherever they are and also at the
 * next start: nothing leads there any more.
 */
export const handBackWords = once(() => {
  useOutbox.subscribe(look);
  useWriting.subscribe((now, before) => {
    // Not with every letter.
    if (Object.keys(now).some((place) => !(place in before))) look();
  });
  useStore.subscribe(({ conversations, synced }, before) => {
    if (conversations !== before.conversations || synced !== before.synced) look();
  });
  useCx.subscribe(({ chats }, before) => {
    if (chats !== before.chats) look();
  });
  onRemovedFrom(() => {
    asked.clear();
    look();
  });
  onLive((kind, payload) => {
    if (kind === 'cx' && payload.type === 'thread:deleted') handBack([payload.threadId], sameSession());
  });
});
