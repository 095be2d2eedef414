import { api } from '@/core/api';
import { isRefusal } from '@/core/http';
import { sameSession } from '@/core/late';
import { onLive } from '@/core/live/bus';
import { keepLocalFile } from '@/core/localFiles';
import { onSignOut } from '@/core/session';
import { newClientId, sendText } from '@/core/stores/outbox';
import { changeWriting, useWriting, type WaitingNote, writingIn } from '@/core/stores/writing';
import { isThere } from '@/platform/downloads';
import { freeFile } from '@/platform/localFile';
import type { VoiceRecording } from '@/platform/nativeModuleTypes';
import { toPeaks, VOICE_MAX_MS } from '@/rules';
import { confirm, inform } from '@/ui/overlays';

const NONE: WaitingNote[] = [];

/** The voice notes that wait in a chat. */
export const useNotes = (chatId: string) => useWriting((s) => s[chatId]?.notes) ?? NONE;
export const notesOf = (chatId: string) => writingIn(chatId).notes ?? NONE;

const find = (chatId: string, uri: string) => notesOf(chatId).find((note) => note.uri === uri);

/** Puts another copy of a note in its place, or none. */
const replace = (chatId: string, uri: string, by: (note: WaitingNote) => WaitingNote[]) =>
  changeWriting(chatId, (now) => ({
    ...now,
    notes: now.notes?.flatMap((note) => (note.uri === uri ? by(note) : note)),
  }));

const mark = (chatId: string, uri: string, change: Partial<WaitingNote>) =>
  replace(chatId, uri, (note) => [{ ...note, ...change }]);

/** By address, those that are on their way to the server. */
const uploading = new Set<string>();

/** By chat: settles once all its notes so far are uploaded, so that a short one doesn't overtake them. */
const turns = new Map<string, Promise<unknown>>();

let signedOut = new AbortController();
onSignOut(() => {
  signedOut.abort();
  signedOut = new AbortController();
  turns.clear();
  uploading.clear();
});

const extensionOf = (type: string) => (type.includes('ogg') ? 'ogg' : type.includes('mp4') ? 'm4a' : 'webm');

export function sendNote(
  chatId: string,
  file: VoiceRecording,
  levels: readonly number[],
  later: boolean,
): void {
  const note: WaitingNote = {
    uri: file.uri,
    name: `Voice message.${extensionOf(file.mime)}`,
    voice: { durationMs: Math.min(file.durationMs, VOICE_MAX_MS), peaks: toPeaks(levels) },
    failed: later,
    clientId: newClientId(),
  };
  changeWriting(chatId, ({ notes = [], ...now }) => ({ ...now, notes: [...notes, note] }));
  upload(chatId, note);
}

const NOT_SENT = "Couldn't send the voice message";

/** Also one that waits goes to the server at once: there it outlives the app, and a browser's file doesn't. */
async function upload(chatId: string, { uri, name, voice }: WaitingNote): Promise<void> {
  if (uploading.has(uri)) return;
  uploading.add(uri);
  const current = sameSession();
  const sent = api.uploadAttachment(chatId, { uri, name }, { voice, signal: signedOut.signal });
  const turn = Promise.resolve(turns.get(chatId)).then(() => sent);
  turns.set(chatId, turn);
  const result = await turn;
  if (!current()) return;
  uploading.delete(uri);
  const waiting = find(chatId, uri);
  if (result.ok) {
    // Deleted meanwhile.
    if (!waiting) return void api.removeUpload(chatId, result.data.id);
    mark(chatId, uri, { attachment: result.data });
    return send(chatId, uri);
  }
  mark(chatId, uri, { refused: isRefusal(result) });
  if (!waiting || waiting.failed) return;
  if (!(await isThere(uri))) {
    replace(chatId, uri, () => []);
    return inform(NOT_SENT, "The recording isn't on this device any more.");
  }
  mark(chatId, uri, { failed: true });
  const again = await confirm({
    title: NOT_SENT,
    message: result.message,
    confirmLabel: 'Try again',
    cancelLabel: 'Not now',
  });
  if (again) retryNote(chatId, uri);
}

/** Makes a message of a note, unless it waits for somebody to say so. */
function send(chatId: string, uri: string): void {
  const note = find(chatId, uri);
  if (!note || note.failed) return;
  if (!note.attachment) {
    upload(chatId, note);
    return;
  }
  replace(chatId, uri, () => []);
  keepLocalFile(note.attachment.id, uri);
  sendText(chatId, '', null, [note.attachment], false, note.clientId);
}

export function retryNote(chatId: string, uri: string): void {
  mark(chatId, uri, { failed: false });
  send(chatId, uri);
}

export function deleteNote(chatId: string, { uri, attachment }: WaitingNote): void {
  replace(chatId, uri, () => []);
  if (attachment) api.removeUpload(chatId, attachment.id);
  freeFile(uri);
}

// What the last run of the app, or a lost connection, left on its way.
onLive((kind) => {
  if (kind !== 'connected') return;
  for (const chatId of Object.keys(useWriting.getState())) {
    for (const note of notesOf(chatId)) {
      if (note.attachment) send(chatId, note.uri);
      else if (!note.refused) upload(chatId, note);
    }
  }
});
