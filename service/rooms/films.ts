/*
 * Turns WebM files into lists of encoded frames, which can be sent on without decoding them.
 * callerFilm and screenFilm choose a file, kept looks for it in a shared map, and on a miss read
 * loads and unpacks the whole of it.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { BufferSource, EncodedPacketSink, Input, type InputTrack, WEBM } from 'mediabunny';

export type Frame = { at: number; data: Buffer };
/** Times are in milliseconds. */
export type Film = { length: number; width: number; height: number; sound: Frame[]; pictures: Frame[] };

const WORLD = join(__dirname, '../world');
const CALLERS = ['kofi', 'aiko', 'priya', 'sam'];
/**
 * Holds promises rather than finished films, so that callers who ask while a file is still being
 * read share that one read.
 */
const films = new Map<string, Promise<Film>>();

async function framesOf(track: InputTrack | null) {
  const frames: Frame[] = [];
  if (!track) return frames;
  for await (const { timestamp, data } of new EncodedPacketSink(track).packets()) {
    // Timestamps come in seconds: 0.04 becomes 40.
    frames.push({ at: timestamp * 1000, data: Buffer.from(data) });
  }
  return frames;
}

async function read(file: string): Promise<Film> {
  const source = new BufferSource(await readFile(join(WORLD, file)));
  const input = new Input({ formats: [WEBM], source });
  const film = await input.getPrimaryVideoTrack();
  return {
    length: (await input.computeDuration()) * 1000,
    width: (await film?.getDisplayWidth()) ?? 0,
    height: (await film?.getDisplayHeight()) ?? 0,
    sound: await framesOf(await input.getPrimaryAudioTrack()),
    pictures: await framesOf(film),
  };
}

function kept(file: string) {
  const film = films.get(file) ?? read(file);
  films.set(file, film);
  return film;
}

/** What they look like in a call. Whoever was never filmed borrows another's face. */
export function callerFilm(username: string) {
  // The same name borrows the same face each time: five letters give 5 % 4 = 1, which is aiko.
  const borrowed = CALLERS[username.length % CALLERS.length];
  return kept(`callers/${CALLERS.includes(username) ? username : borrowed}.webm`);
}

export const screenFilm = () => kept('film.webm');
