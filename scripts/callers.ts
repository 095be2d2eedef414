/** Films the people who pick up when they're called in the local service: npm exec tsx scripts/callers.ts */
import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { portrait } from '../service/world/drawings';
import { people } from '../service/world/villagers';
import { type Encoder, encode } from './encoder';

const OUT = path.join(import.meta.dirname, '../service/world/callers');

/** Runs in the page: somebody holds their phone, talks, listens, nods and blinks. */
async function film({ face, pitch }: { face: string; pitch: number }) {
  const { record } = window as unknown as Encoder;
  const [width, height, rate, seconds, sampled] = [360, 640, 15, 10, 48_000];
  /** They say a few words, in syllables, and listen in between. */
  const phrases = [
    [0.4, 7],
    [3.1, 4],
    [5.2, 10],
  ] as const;
  // Syllables follow each other by 0.19 s plus 0, 0.03 or 0.06 s: the third one of the first
  // phrase starts at 0.4 + 0.38 + 0.06 = 0.84 s. The last one ends at 7.11 s, and the rest of the
  // film is silent.
  const syllables = phrases.flatMap(([from, count], phrase) =>
    Array.from({ length: count }, (_, i) => ({
      at: from + i * 0.19 + (i % 3) * 0.03,
      high: 1 + Math.sin(i * 2.3 + phrase) * 0.12 - i * 0.015,
      vowel: (i * 5 + phrase * 3) % 4,
    })),
  );
  // Rises from 0 to 1 and falls again within the 0.2 s of a syllable. Mouth and head follow it,
  // which keeps them in time with the sound.
  const loudnessAt = (t: number) =>
    Math.max(
      0,
      ...syllables.map(({ at }) => (t > at && t < at + 0.2 ? Math.sin(((t - at) / 0.2) * Math.PI) : 0)),
    );

  const heard = new AudioBuffer({ length: sampled * seconds, sampleRate: sampled, numberOfChannels: 1 });
  const wave = heard.getChannelData(0);
  const vowels = [
    [730, 1090],
    [530, 1840],
    [570, 840],
    [390, 1990],
  ];
  for (const { at, high, vowel } of syllables) {
    const [low = 600, middle = 1200] = vowels[vowel] ?? [];
    const tone = pitch * high;
    for (let i = 0; i < 0.2 * sampled; i++) {
      const t = i / sampled;
      let sum = 0;
      // Adds up the overtones below 3200 Hz, 30 of them for a tone of 105 Hz. Those near the
      // vowel's two frequencies are the strongest, which makes it sound like that vowel.
      for (let n = 1; n * tone < 3200; n++) {
        const near = (formant: number, wide: number) => Math.exp(-(((n * tone - formant) / wide) ** 2));
        const strength = near(low, 160) + 0.5 * near(middle, 220) + 0.12 / n;
        sum += strength * Math.sin(2 * Math.PI * n * tone * t);
      }
      const place = Math.round(at * sampled) + i;
      // Added to what is there, as some syllables start 0.13 s after the one before and overlap
      // it. The squared sine fades both ends to nothing, so there is no click.
      wave[place] = (wave[place] ?? 0) + sum * 0.16 * Math.sin((t / 0.2) * Math.PI) ** 2;
    }
  }

  const canvas = new OffscreenCanvas(width, height);
  const pen = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  const image = new Image();
  async function frame(t: number) {
    const open = loudnessAt(t);
    const blinks = t % 3.3 < 0.13;
    // A pattern that finds nothing changes nothing and gives no error: if the portrait's markup
    // changes, the mouth or the eyes just stop moving.
    image.src = `data:image/svg+xml,${encodeURIComponent(
      face
        .replace(/<path d="M110 (\d+)q18 16 36 0" fill="none"/, (_, y) =>
          open > 0.15
            ? `<path d="M112 ${y}q16 ${4 + 30 * open} 32 0q-16 ${-5 * open} -32 0" fill="#7d2f3a"`
            : `<path d="M110 ${y}q18 16 36 0" fill="none"`,
        )
        .replace(/<circle cx="(106|150)" cy="122" r="5"\/>/g, (eye, x) =>
          blinks ? `<path d="M${Number(x) - 6} 123h12" stroke="#33303f" stroke-width="3"/>` : eye,
        )
        // A portrait is square, and a phone is held upright: there is more sky.
        .replace(
          /width="256" height="256" viewBox="[^"]+"/,
          'width="400" height="712" viewBox="28 -100 200 356"',
        )
        .replace('M0 0h256v256H0z', 'M0-100h256v356H0z'),
    )}`;
    // The image loads in the background, so drawing has to wait for it.
    await image.decode();
    // One turn takes the whole film and the movements repeat a whole number of times in it, so the
    // end leads back into the start.
    const turn = (2 * Math.PI * t) / seconds;
    pen.save();
    pen.translate(width / 2 + 7 * Math.sin(turn * 2), height / 2 + 5 * Math.sin(turn * 3) + 3 * open);
    pen.rotate(0.025 * Math.sin(turn));
    // Larger than the canvas by 20 points left and right and 36 above and below, so that swaying
    // and tilting bare no edge.
    pen.drawImage(image, -200, -356, 400, 712);
    pen.restore();
  }

  return record({
    canvas,
    frame: (i) => frame(i / rate),
    heard,
    rate,
    seconds,
    bits: [110_000, 20_000],
    wholeEvery: 1,
  });
}

encode(async (page) => {
  const callers = people().filter(({ simulated }) => simulated);
  for (const [i, { username, look }] of callers.entries()) {
    const face = new TextDecoder().decode(portrait(username, look).bytes);
    // Spreads the voices from 105 to 214 Hz: 105, 152, 199, then 136.
    const bytes = await page.evaluate(film, { face, pitch: 105 + ((i * 47) % 110) });
    writeFileSync(path.join(OUT, `${username}.webm`), Buffer.from(bytes, 'base64'));
  }
});
