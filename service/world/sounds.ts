import { toPeaks } from '@/rules';

const RATE = 8000;
const HEAD = 44;
const NOTES = [392, 440, 494, 587, 494, 440, 523, 392];
/** How loud each note of a phrase is: it swells, fades, and takes a breath. */
const PHRASE = [0.5, 0.8, 1, 0.7, 0.35, 0.9, 0.6, 0.1];

/** Somebody humming for so many seconds, as a WAV file. */
export function humming(seconds: number): Uint8Array {
  const length = Math.round(seconds * RATE);
  const file = Buffer.alloc(HEAD + length, 128);
  file.write('RIFF', 0, 'latin1');
  file.writeUInt32LE(36 + length, 4);
  file.write('WAVEfmt ', 8, 'latin1');
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE, 28);
  file.writeUInt16LE(1, 32);
  file.writeUInt16LE(8, 34);
  file.write('data', 36, 'latin1');
  file.writeUInt32LE(length, 40);
  for (let i = 0; i < length; i++) {
    const beat = (i / RATE) * 2;
    const note = NOTES[Math.floor(beat) % NOTES.length] ?? 440;
    const loudness = (PHRASE[Math.floor(beat) % PHRASE.length] ?? 1) * Math.sin(Math.PI * (beat % 1));
    file[HEAD + i] = 128 + Math.round(100 * loudness * Math.sin((2 * Math.PI * note * i) / RATE));
  }
  return file;
}

/** The waveform of such a file: how far its samples swing, tenth by tenth of a second. */
export function peaksOf(file: Uint8Array) {
  const step = RATE / 10;
  const levels: number[] = [];
  for (let from = HEAD; from < file.length; from += step) {
    levels.push(Math.max(...file.subarray(from, from + step).map((sample) => Math.abs(sample - 128))) / 128);
  }
  return toPeaks(levels);
}
