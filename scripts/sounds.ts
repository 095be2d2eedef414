/**
 * Composes the app's sounds: npm exec tsx scripts/sounds.ts [name…]
 *
 * Each is a handful of notes played by a few warm instruments, brought to one loudness and written to
 * assets/sounds as Ogg Vorbis. Needs `oggenc` (Debian: vorbis-tools).
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import path from 'node:path';

const RATE = 44_100;
const OUT = path.join(import.meta.dirname, '../assets/sounds');

// Instruments

type Partial = { ratio: number; gain: number; decay: number };

type Instrument = {
  /**
   * `ratio` multiplies the note's frequency. After `decay` seconds a partial has fallen to 1/e,
   * about 37 % of its gain.
   */
  partials: Partial[];
  /**
   * Seconds, like `release`, which comes on top of a note's length.
   */
  attack: number;
  release: number;
  /** Depth of a slow waver in pitch, as a fraction. */
  vibrato?: number;
  /**
   * Share of noise that follows the pitch. An instrument without partials, such as `air`, consists
   * of nothing else.
   */
  breath?: number;
};

const partials = (...rows: [ratio: number, gain: number, decay: number][]): Partial[] =>
  rows.map(([ratio, gain, decay]) => ({ ratio, gain, decay }));

/** The harmonics of a held tone; a higher slope is a darker one. */
const harmonics = (count: number, slope: number): Partial[] =>
  Array.from({ length: count }, (_, i) => ({ ratio: i + 1, gain: (i + 1) ** -slope, decay: 9 }));

const instruments = {
  bell: {
    partials: partials([1, 1, 0.5], [2.01, 0.35, 0.3], [3.02, 0.18, 0.16], [5.43, 0.06, 0.06]),
    attack: 0.003,
    release: 0.08,
  },
  glass: {
    partials: partials([1, 1, 0.7], [2.76, 0.22, 0.25], [5.4, 0.07, 0.1]),
    attack: 0.008,
    release: 0.1,
  },
  marimba: {
    partials: partials([1, 1, 0.22], [3.93, 0.25, 0.05], [9.2, 0.06, 0.02]),
    attack: 0.002,
    release: 0.05,
  },
  wood: {
    partials: partials([1, 1, 0.07], [1.52, 0.5, 0.05], [2.44, 0.35, 0.03], [4.1, 0.15, 0.012]),
    attack: 0.001,
    release: 0.03,
  },
  pluck: {
    partials: Array.from({ length: 9 }, (_, i) => ({
      ratio: i + 1,
      gain: (i + 1) ** -1.4,
      decay: 0.5 / (i + 1),
    })),
    attack: 0.002,
    release: 0.06,
  },
  hum: { partials: harmonics(8, 1.9), attack: 0.035, release: 0.09, vibrato: 0.006, breath: 0.012 },
  doo: { partials: harmonics(10, 1.5), attack: 0.015, release: 0.07, vibrato: 0.005, breath: 0.01 },
  whistle: { partials: harmonics(2, 4.5), attack: 0.03, release: 0.07, vibrato: 0.008, breath: 0.03 },
  bubble: { partials: partials([1, 1, 0.09], [2, 0.12, 0.05]), attack: 0.004, release: 0.03 },
  pad: { partials: [...harmonics(4, 2), { ratio: 1.006, gain: 0.8, decay: 9 }], attack: 0.18, release: 0.35 },
  air: { partials: [], attack: 0.25, release: 0.45, breath: 0.5 },
} satisfies Record<string, Instrument>;

/**
 * `at` and `length` are in seconds. Gains only weigh the notes of one sound against each other, as
 * `render` brings the whole to one loudness.
 */
type Note = { by: keyof typeof instruments; pitch: string; at: number; length: number; gain: number };

/** Notes are named "A4"; "A4>C5" slides. Each follows the one before by `step` seconds. */
const play = (by: Note['by'], melody: string, step: number, length = step, start = 0, gain = 1): Note[] =>
  melody
    .split(' ')
    .flatMap((pitch, i) => (pitch === '-' ? [] : [{ by, pitch, at: start + i * step, length, gain }]));

/** The same notes again, later. */
const again = (notes: Note[], after: number, gain = 1) =>
  notes.map((note) => ({ ...note, at: note.at + after, gain: note.gain * gain }));

// The sounds

const nudge = play('marimba', 'D4 A4', 0.07, 0.4);
/**
 * With a step of 0 all voices start together. Three of them at 0.32 add up to 0.96, about as much
 * as the bass at 0.9.
 */
const chord = (names: string, at: number) =>
  names.split(' ').flatMap((name) => play('doo', name, 0, 0.2, at, 0.32));

/** One bar of the ringtone: a low "doo", then "wop, wop" in three voices. */
const bar = (bass: string, voices: string, at: number) => [
  ...play('doo', bass, 0, 0.3, at, 0.9),
  ...chord(voices, at + 0.32),
  ...chord(voices, at + 0.56),
];

/**
 * The keys are the names of the written files and those that the command line takes.
 */
const sounds: Record<string, Note[]> = {
  // Messages: close, like somebody beside you
  'msg-mmhm': [...play('hum', 'A3', 0, 0.16), ...play('hum', 'D4>C#4', 0, 0.3, 0.2)],
  'msg-mmhm-q': [...play('hum', 'A3', 0, 0.16), ...play('hum', 'B3>F#4', 0, 0.32, 0.2)],
  'msg-hey-hum': play('hum', 'F#4>B3', 0, 0.42),
  'msg-nudge': nudge,
  'msg-double-nudge': [...nudge, ...again(nudge, 0.2)],
  'msg-star-nudge': [...nudge, ...play('glass', 'A6', 0, 0.7, 0.16, 0.4)],
  'msg-tap-shoulder': play('wood', 'G3 G3', 0.14, 0.25),
  'msg-bright-glow': [...play('bell', 'D5 F#5 A5', 0.06, 0.7), ...play('pad', 'D4', 0, 0.45, 0, 0.25)],
  'msg-call-out': play('whistle', 'G5>A5 E5', 0.2, 0.24),
  'msg-lantern-up': play('pluck', 'D4 A4 D5 F#5', 0.08, 0.6),
  'msg-ripple': play('bubble', 'A5 E5 C5 A4 G4', 0.065, 0.25),
  'hollow-wood': play('wood', 'E4 A3', 0.11, 0.3),
  'night-breeze': [...play('air', 'A4', 0, 0.6, 0, 0.5), ...play('glass', 'E5 B5', 0.16, 0.8, 0.25, 0.7)],

  // Constellations: further away, with more air
  'low-comet': play('glass', 'D5>G3', 0, 0.75),
  message: play('bell', 'E5 B5', 0.09, 0.8),
  dewdrop: play('bubble', 'E5>C6', 0, 0.3),
  pebble: play('wood', 'C5 G4 E4', 0.08, 0.2),
  pluck: play('pluck', 'G4 D5', 0.1, 0.7),
  'spark-trail': play('bell', 'A5 E6 C#6 A6', 0.05, 0.4),
  starfall: play('glass', 'B6 G6 E6 B5 G5', 0.07, 0.6),
  fade: play('pad', 'A4>G4', 0, 0.7),
  'glow-on': [...play('pad', 'G4', 0, 0.4, 0, 0.5), ...play('bell', 'D5 G5 B5', 0.08, 0.7, 0.1)],
  'blink-in': play('marimba', 'B5 B5', 0.09, 0.25),
  login: [...play('doo', 'G4 C5', 0.14, 0.18), ...play('bell', 'E5 G5', 0.1, 0.8, 0.28, 0.7)],
  comet: play('whistle', 'C6>E5', 0, 0.5),
  'twin-stars': [...play('glass', 'E6', 0, 0.9), ...play('glass', 'G#6', 0, 0.9, 0.07, 0.8)],
  constellation: play('bell', 'G5 D6 B5 A6 E6', 0.085, 0.7),
  nebula: [
    ...play('pad', 'D4', 0, 0.8, 0, 0.7),
    ...play('pad', 'A4', 0, 0.7, 0.1, 0.6),
    ...play('glass', 'F#5', 0, 0.8, 0.25, 0.5),
  ],
  'starlight-ping': play('glass', 'C#7', 0, 1),
  moonrise: play('pad', 'C4>E4 G4>C5', 0.22, 0.5),
  ember: play('pluck', 'E3 B3 G4', 0.06, 0.8),
  orbit: play('marimba', 'C5 G5 E5 G5 C5', 0.08, 0.3),
  stardust: play('bell', 'E7 B6 F#7 C#7 G#6', 0.045, 0.4),
  aurora: [...play('pad', 'E4>F#4', 0, 0.9, 0, 0.6), ...play('pad', 'B4>C#5', 0, 0.8, 0.12, 0.6)],
  'sky-lantern': [...play('pluck', 'G4 B4', 0.12, 0.7), ...play('glass', 'D6', 0, 0.9, 0.24, 0.5)],
  'deep-space': [...play('pad', 'D3', 0, 0.9), ...play('bell', 'A4', 0, 0.9, 0.15, 0.5)],

  // Calls. Those that repeat end with their own pause.
  'ring-in-doowop': [
    ...bar('C3', 'E4 G4 C5', 0),
    ...bar('A2', 'E4 A4 C5', 0.96),
    ...bar('F3', 'F4 A4 C5', 1.92),
    ...bar('G3', 'F4 G4 B4', 2.88),
    ...play('whistle', 'G5 E5 G5 A5', 0.96, 0.3, 0.56, 0.5),
  ],
  'ring-out-hum': [...play('hum', 'G3', 0, 0.5), ...play('hum', 'B3>C4', 0, 0.6, 0.58)],
  'whistle-up': play('whistle', 'E5 A5', 0.13, 0.2),
  'whistle-down': play('whistle', 'A5 E5', 0.13, 0.2),
  'no-answer': play('marimba', 'G4 E4 C4', 0.2, 0.5),
  'bubble-in': play('bubble', 'C5>G5 E5>C6', 0.08, 0.2),
  'bubble-out': play('bubble', 'C6>E5 G5>C5', 0.08, 0.2),
};

/** Seconds of a whole turn, for what is played in a loop. */
const turns: Record<string, number> = { 'ring-in-doowop': 4.8, 'ring-out-hum': 3.4 };

// From notes to samples

const SEMITONES: Record<string, number> = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };

function hertz(name: string): number {
  const [, letter = '', sharp, octave] = /^([A-G])(#?)(\d)$/.exec(name) ?? [];
  const semitone = SEMITONES[letter];
  if (semitone === undefined) throw new Error(`No such note: ${name}`);
  // Counts semitones from C0, where A4 is 9 + 12 · 4 = 57 and so gives 440. C5 is 60, three
  // higher: 440 · 2^(3/12) ≈ 523.25.
  return 440 * 2 ** ((semitone + (sharp ? 1 : 0) + 12 * Number(octave) - 57) / 12);
}

/** The same noise every time, so that a sound changes only when its notes do. */
function noise() {
  // Must not be 0, which would stay 0 for good.
  let state = 1;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    // The state runs from 1 to 2,147,483,646, which this maps to just above -1 up to 1.
    return state / 1_073_741_823 - 1;
  };
}

/**
 * Adds to what is already in `samples`, so notes may overlap in any order.
 */
function addNote(samples: Float64Array, { by, pitch, at, length, gain }: Note) {
  const { partials, attack, release, vibrato = 0, breath = 0 }: Instrument = instruments[by];
  const [from = '', to = from] = pitch.split('>');
  const [low, high] = [hertz(from), hertz(to)];
  const hiss = noise();
  let phase = 0;
  let air = 0;
  for (let i = 0; i < (length + release) * RATE; i++) {
    const t = i / RATE;
    // Goes from 0 to 1 along half a cosine, so a slide starts and ends gently, and stays at 1
    // during the release.
    const slide = (1 - Math.cos(Math.PI * Math.min(1, t / length))) / 2;
    // Wavers 5.3 times a second and grows over the first quarter of a second, so that a note
    // begins on its pitch.
    const waver = 1 + vibrato * Math.sin(2 * Math.PI * 5.3 * t) * Math.min(1, t / 0.25);
    // Slides by ratio, so that each semitone takes its even share: halfway from A4 to A5 is 440 ·
    // √2 ≈ 622 Hz, not 660. Without a slide the ratio is 1.
    const frequency = low * (high / low) ** slide * waver;
    // Summed up step by step because the frequency keeps changing. Taking it from `t` times the
    // present frequency would make the wave jump.
    phase += (2 * Math.PI * frequency) / RATE;
    // A soft band of noise around the pitch.
    air += (2 * Math.PI * Math.min(frequency, 4000) * (hiss() - air)) / RATE;
    const fade = Math.min(1, t / attack) * Math.min(1, Math.max(0, (length + release - t) / release));
    // Partials from about 20 kHz up are left out: those above half the rate would come back as
    // false, lower tones.
    const tone = partials.reduce(
      (sum, partial) =>
        frequency * partial.ratio < RATE / 2.2
          ? sum + partial.gain * Math.exp(-t / partial.decay) * Math.sin(phase * partial.ratio)
          : sum,
      0,
    );
    const place = Math.round(at * RATE) + i;
    // What rings on past the end of the sound is dropped.
    if (place < samples.length)
      samples[place] = (samples[place] ?? 0) + gain * fade ** 1.5 * (tone + breath * air * 4);
  }
}

/** A small room: echoes of unlike lengths, each a little darker than the one before. */
function addRoom(dry: Float64Array): Float64Array {
  const wet = Float64Array.from(dry);
  for (const [delay, feedback] of [
    [0.0297, 0.62],
    [0.0371, 0.6],
    [0.0411, 0.58],
    [0.0437, 0.56],
  ] as const) {
    // A ring as long as the delay: 0.0297 s are 1310 samples. Every line is fed from `dry`, so the
    // four run side by side and not through each other.
    const line = new Float64Array(Math.round(delay * RATE));
    let dark = 0;
    for (let i = 0; i < dry.length; i++) {
      const slot = i % line.length;
      // Has to be read before the slot is written again, as it holds what went in one round ago.
      const echo = line[slot] ?? 0;
      dark += 0.35 * (echo - dark);
      // Only the smoothed echo goes round again, which darkens each repeat. The feedback has to
      // stay below 1 for the echoes to die away.
      line[slot] = (dry[i] ?? 0) + dark * feedback;
      wet[i] = (wet[i] ?? 0) + echo * 0.07;
    }
  }
  return wet;
}

/** How loud the loudest fifth of a second seems: low tones count for less, as they do to the ear. */
function loudness(samples: Float64Array): number {
  const span = Math.round(0.2 * RATE);
  // Makes `low` follow what lies below about 250 Hz; most of that is then taken off before
  // squaring.
  const smoothing = Math.exp((-2 * Math.PI * 250) / RATE);
  // Running sums: entry i holds the power of the first i samples, so any span costs one
  // subtraction.
  const power = new Float64Array(samples.length + 1);
  let low = 0;
  for (let i = 0; i < samples.length; i++) {
    const sample = samples[i] ?? 0;
    low = sample + smoothing * (low - sample);
    power[i + 1] = (power[i] ?? 0) + (sample - 0.8 * low) ** 2;
  }
  let loudest = 0;
  // Moves on by 10 ms. Samples shorter than the span never get here and yield 0, by which `render`
  // would divide; `TAIL` alone is longer than that.
  for (let end = span; end < power.length; end += 441) {
    loudest = Math.max(loudest, ((power[end] ?? 0) - (power[end - span] ?? 0)) / span);
  }
  return Math.sqrt(loudest);
}

const LOUDNESS = 0.2;
/**
 * Seconds left after the last note's length for its release and the room to fade.
 */
const TAIL = 0.35;

function render(name: string, notes: Note[]): Float64Array {
  const end = Math.max(...notes.map(({ at, length }) => at + length)) + TAIL;
  // A turn takes the place of the worked-out end. The last note of `ring-in-doowop` stops at 3.74
  // s, which would make 4.09 s; its turn of 4.8 s adds the pause.
  const seconds = turns[name] ?? end;
  const dry = new Float64Array(Math.round(seconds * RATE));
  for (const note of notes) addNote(dry, note);
  const wet = addRoom(dry);
  // Measured after the room, whose echoes add to the loudness.
  const gain = LOUDNESS / loudness(wet);
  const fadeFrom = wet.length - 0.1 * RATE;
  // Short peaks are rounded off instead of making the whole sound quieter.
  return wet.map((sample, i) => {
    // The last tenth of a second goes down to nearly nothing, so that the cut doesn't click.
    const fade = i > fadeFrom ? (wet.length - i) / (0.1 * RATE) : 1;
    // Quiet samples pass almost unchanged, and none gets beyond 0.9: 0.45 becomes about 0.42, and
    // 1.8 about 0.87.
    return 0.9 * Math.tanh((sample * gain) / 0.9) * fade;
  });
}

function encode(name: string, samples: Float64Array) {
  const pcm = Buffer.alloc(samples.length * 2);
  // `render` keeps within ±0.9, so the numbers fit into 16 bits; `writeInt16LE` throws at larger
  // ones.
  for (const [i, sample] of samples.entries()) pcm.writeInt16LE(Math.round(sample * 32_767), i * 2);
  const raw = ['--raw', '--raw-bits=16', '--raw-chan=1', `--raw-rate=${RATE}`];
  // Reads the samples from standard input, the last `-`. The fixed serial number keeps a new run
  // from changing the file by itself. If `oggenc` is absent or fails, this throws and the
  // remaining sounds aren't written.
  execFileSync(
    'oggenc',
    ['--quiet', '--quality=2', '--serial=1', ...raw, '-o', path.join(OUT, `${name}.ogg`), '-'],
    {
      input: pcm,
    },
  );
}

/**
 * Without names all sounds are made. A name that isn't among them is passed over silently.
 */
const wanted = process.argv.slice(2);
mkdirSync(OUT, { recursive: true });
for (const [name, notes] of Object.entries(sounds)) {
  if (wanted.length === 0 || wanted.includes(name)) encode(name, render(name, notes));
}
