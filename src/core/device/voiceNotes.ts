import { useEffect } from 'react';
import { create } from 'zustand';
import { openVoice } from '@/platform/voicePlayer';
import type { VoicePlayer, VoiceSource } from '@/platform/voicePlayerTypes';
import { forgetLocalFile, localFileOf } from '../localFiles';
import { onSignOut } from '../session';
import { chatMessages } from '../stores/messages';
import { useStore } from '../stores/store';

/** A note that was tapped, by the id of its attachment. The others have no player yet. */
export type VoiceNote = {
  state: 'loading' | 'playing' | 'paused' | 'failed';
  seconds: number;
  /** As its player measures it, in seconds. */
  length: number | null;
  speed: number;
};

export const VOICE_SPEEDS = [1, 1.5, 2];

/** `speed` is the one chosen last, with which the next notes begin. */
export const useVoiceNotes = create<{ notes: Record<string, VoiceNote>; speed: number }>()(() => ({
  notes: {},
  speed: 1,
}));

type Opened = { player: VoicePlayer; isReady: boolean };

const opened = new Map<string, Opened>();

/** The one note that plays, or will as soon as it is loaded. */
let wanted: string | null = null;

const noteOf = (id: string): VoiceNote | undefined => useVoiceNotes.getState().notes[id];

function patch(id: string, change: Partial<VoiceNote>) {
  useVoiceNotes.setState(({ notes }) => {
    const note = notes[id];
    return note ? { notes: { ...notes, [id]: { ...note, ...change } } } : { notes };
  });
}

/**
 * A tap on a note's button. `stream` is where the server has it; one that was sent from here plays from its file.
 * `speed` is what it shows: a note already loaded takes the one chosen last instead.
 */
export function toggleVoice(id: string, stream: () => VoiceSource, speed: number): void {
  const state = noteOf(id)?.state;
  const isOn = wanted === id;
  pauseVoice();
  if (isOn) return;
  wanted = id;
  const known = state === 'failed' ? undefined : opened.get(id);
  if (known?.isReady) {
    patch(id, { speed: useVoiceNotes.getState().speed });
    play(id, known);
  } else if (known) patch(id, { state: 'loading' });
  else open(id, stream, speed);
}

function play(id: string, { player }: Opened) {
  patch(id, { state: 'playing' });
  player.play(noteOf(id)?.speed ?? 1);
}

function open(id: string, stream: () => VoiceSource, speed: number) {
  opened.get(id)?.player.close();
  const file = localFileOf(id);
  // One that broke off goes on from there.
  const { seconds = 0, length = null } = noteOf(id) ?? {};
  useVoiceNotes.setState(({ notes }) => ({
    notes: { ...notes, [id]: { state: 'loading', seconds, length, speed } },
  }));
  const player = openVoice(file ? { uri: file } : stream(), {
    ready() {
      if (seconds > 0) player.seek(seconds);
      note.isReady = true;
      if (wanted === id) play(id, note);
    },
    heard: (seconds, length) => patch(id, { seconds, length }),
    paused: () => stopped(id, 'paused'),
    ended() {
      player.pause();
      player.seek(0);
      stopped(id, 'paused');
    },
    failed() {
      if (!file) return stopped(id, 'failed');
      // This device has cleared it away.
      forgetLocalFile(id);
      open(id, stream, speed);
    },
  });
  const note: Opened = { player, isReady: false };
  opened.set(id, note);
}

function stopped(id: string, state: 'paused' | 'failed') {
  if (wanted === id) wanted = null;
  patch(id, { state });
}

/** Something else is to be heard: another note, a video, a recording, a call. */
export function pauseVoice(): void {
  if (wanted === null) return;
  const id = wanted;
  stopped(id, 'paused');
  opened.get(id)?.player.pause();
}

/** Only within a note that was loaded. */
export function seekVoice(id: string, seconds: number): void {
  const note = opened.get(id);
  if (note?.isReady) note.player.seek(seconds);
}

/** Gives the speed after this one, from now on for the notes that begin, too. */
export function nextVoiceSpeed(id: string, speed: number): number {
  const next = VOICE_SPEEDS[(VOICE_SPEEDS.indexOf(speed) + 1) % VOICE_SPEEDS.length] ?? 1;
  useVoiceNotes.setState({ speed: next });
  patch(id, { speed: next });
  opened.get(id)?.player.setSpeed(next);
  return next;
}

function endVoiceNotes(): void {
  wanted = null;
  for (const { player } of opened.values()) player.close();
  opened.clear();
  useVoiceNotes.setState({ notes: {} });
}

onSignOut(() => {
  endVoiceNotes();
  useVoiceNotes.setState({ speed: 1 });
});

/** A note plays on while its row is scrolled away, but not once it's deleted or its chat is left. */
export function useVoiceNotesOf(chatId: string) {
  useEffect(() => {
    endVoiceNotes();
    const stop = useStore.subscribe(({ messages }, before) => {
      if (wanted !== null && messages[chatId] !== before.messages[chatId] && !holds(chatId, wanted))
        pauseVoice();
    });
    return () => {
      stop();
      endVoiceNotes();
    };
  }, [chatId]);
}

const holds = (chatId: string, noteId: string) =>
  chatMessages(chatId).list.some(({ attachments }) => attachments.some(({ id }) => id === noteId));
