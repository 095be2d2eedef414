const RATE = 8000;
const NOTES = [392, 440, 494, 587, 494, 440, 523, 392];

/** Somebody humming for so many seconds, as a WAV file. */
export function humming(seconds: number): Uint8Array {
  const length = Math.round(seconds * RATE);
  const file = Buffer.alloc(44 + length, 128);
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
    const swell = Math.sin(Math.PI * (beat % 1));
    file[44 + i] = 128 + Math.round(60 * swell * Math.sin((2 * Math.PI * note * i) / RATE));
  }
  return file;
}

/** The waveform that goes with it. */
export const hummedPeaks = (seconds: number) =>
  Array.from(
    { length: 40 },
    (_, i) => Math.round(90 * Math.abs(Math.sin((i / 40) * seconds * 2 * Math.PI))) + 8,
  );
