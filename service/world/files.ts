import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { Attachment } from '@/core/records';
import type { Chat } from '../chats/state';
import type { Service } from '../server/frame';
import { idOf } from '../server/ids';
import { typeOf } from '../server/media';
import { SECOND } from '../server/time';
import { STICKER, scene, sticker } from './drawings';
import { humming, peaksOf } from './sounds';

/** Files that a message of the world or of a test brings along. */
export type Files = {
  /** Names of photos; what they show follows from the name. */
  photos?: string[];
  /** Seconds of a voice message. */
  voice?: number;
  /** The name of the one film that there is. */
  film?: string;
  /** With its size, or with what stands in it. */
  file?: [name: string, content: number | string];
  /** A sticker of this emoji. */
  stuck?: string;
};

const FILM = { width: 640, height: 360, durationMs: 7013 };
let film: Uint8Array | undefined;

type Made = { about: Omit<Attachment, 'id' | 'size'>; bytes: Uint8Array; type?: string };

const photo = (name: string, i: number): Made => {
  const [width, height] = i % 2 ? [640, 960] : [960, 640];
  return { about: { kind: 'image', name, width, height }, ...scene(name, width, height) };
};

const hummed = new Map<number, Made>();

function voiceNote(seconds: number): Made {
  const known = hummed.get(seconds);
  if (known) return known;
  const bytes = humming(seconds);
  const voice = { durationMs: seconds * SECOND, peaks: peaksOf(bytes) };
  const note = { about: { kind: 'file', name: 'Voice message.wav', voice }, bytes };
  hummed.set(seconds, note);
  return note;
}

function video(name: string): Made {
  film ??= readFileSync(path.join(__dirname, 'film.webm'));
  return { about: { kind: 'video', name, video: FILM }, bytes: film };
}

const plainFile = ([name, content]: [string, number | string]): Made => ({
  about: { kind: 'file', name },
  bytes: typeof content === 'string' ? new TextEncoder().encode(content) : new Uint8Array(content),
});

const stuckOn = (emoji: string): Made => ({
  about: { kind: 'image', name: 'Sticker', ...STICKER, sticker: true },
  ...sticker(emoji),
});

/** Puts the files of a message into its chat, sent already. */
export function attach({ state }: Service, chat: Chat, ownerId: string, files: Files): Attachment[] {
  const made = [
    ...(files.photos ?? []).map(photo),
    ...(files.voice ? [voiceNote(files.voice)] : []),
    ...(files.film ? [video(files.film)] : []),
    ...(files.stuck ? [stuckOn(files.stuck)] : []),
    ...(files.file ? [plainFile(files.file)] : []),
  ];
  return made.map(({ about, bytes, type = typeOf(about.name) }) => {
    const id = idOf(`${chat.id} ${about.name} ${state.uploads.size}`);
    const attachment = { id, size: bytes.length, ...about };
    state.uploads.set(id, { attachment, conversationId: chat.id, ownerId, type, bytes, sent: true });
    return attachment;
  });
}
