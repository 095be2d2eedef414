import { create } from 'zustand';
import { api } from '@/core/api';
import { keepRunningWhile } from '@/core/keepRunning';
import { sameSession } from '@/core/late';
import { keepLocalFile } from '@/core/localFiles';
import type { VoiceNote } from '@/core/records';
import { onSignOut } from '@/core/session';
import { sendText } from '@/core/stores/outbox';
import { freeFile } from '@/platform/localFile';
import type { VoiceRecording } from '@/platform/nativeModuleTypes';
import { toPeaks, VOICE_MAX_MS } from '@/rules';
import { confirm } from '@/ui/overlays';

/** A recorded note that isn't a message yet: on its way to the server, or kept until somebody sends it. */
export type WaitingNote = { chatId: string; uri: string; name: string; voice: VoiceNote; failed: boolean };

export const useWaitingNotes = create<{ notes: WaitingNote[] }>()(() => ({ notes: [] }));

// They are nowhere but in memory.
keepRunningWhile(useWaitingNotes, ({ notes }) => notes.length > 0);

let signedOut = new AbortController();
onSignOut(() => {
  signedOut.abort();
  signedOut = new AbortController();
  turns.clear();
  useWaitingNotes.setState({ notes: [] });
});

const extensionOf = (type: string) => (type.includes('ogg') ? 'ogg' : type.includes('mp4') ? 'm4a' : 'webm');

export function sendNote(
  chatId: string,
  file: VoiceRecording,
  levels: readonly number[],
  later: boolean,
): void {
  const note: WaitingNote = {
    chatId,
    uri: file.uri,
    name: `Voice message.${extensionOf(file.mime)}`,
    voice: { durationMs: Math.min(file.durationMs, VOICE_MAX_MS), peaks: toPeaks(levels) },
    failed: later,
  };
  useWaitingNotes.setState(({ notes }) => ({ notes: [...notes, note] }));
  if (!later) deliver(note);
}

/** By chat: settles once all its notes so far are uploaded, so that a short one doesn't overtake them. */
const turns = new Map<string, Promise<unknown>>();

async function deliver(note: WaitingNote): Promise<void> {
  const current = sameSession();
  const uploading = api.uploadAttachment(note.chatId, note, { voice: note.voice, signal: signedOut.signal });
  const turn = Promise.resolve(turns.get(note.chatId)).then(() => uploading);
  turns.set(note.chatId, turn);
  const result = await turn;
  if (!current()) return;
  if (result.ok) {
    drop(note);
    keepLocalFile(result.data.id, note.uri);
    sendText(note.chatId, '', null, [result.data]);
    return;
  }
  const failed = { ...note, failed: true };
  replace(note, failed);
  const again = await confirm({
    title: "Couldn't send the voice message",
    message: result.message,
    confirmLabel: 'Try again',
    cancelLabel: 'Not now',
  });
  if (again) retryNote(failed);
}

const replace = (note: WaitingNote, ...by: WaitingNote[]) =>
  useWaitingNotes.setState(({ notes }) => ({
    notes: notes.flatMap((other) => (other === note ? by : other)),
  }));

const drop = (note: WaitingNote) => replace(note);

export function retryNote(note: WaitingNote): void {
  if (!useWaitingNotes.getState().notes.includes(note)) return;
  const again = { ...note, failed: false };
  replace(note, again);
  deliver(again);
}

export function deleteNote(note: WaitingNote): void {
  drop(note);
  freeFile(note.uri);
}
