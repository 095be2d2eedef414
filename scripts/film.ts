/** Draws the film that somebody in the local service's world sends: npm exec tsx scripts/film.ts */
import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { type Encoder, encode } from './encoder';

const OUT = path.join(import.meta.dirname, '../service/world/film.webm');

/** Runs in the page: somebody walks over a log, wobbles, and isn't on it any more. */
async function draw() {
  // The page gets this function as text, so it can use nothing that stands outside it, such as
  // `OUT`.
  const { record } = window as unknown as Encoder;
  const [width, height, rate, seconds, fall] = [640, 360, 20, 7, 4.4];
  const canvas = new OffscreenCanvas(width, height);
  const pen = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  const box = (color: string, ...at: [number, number, number, number]) => {
    pen.fillStyle = color;
    pen.fillRect(...at);
  };
  const line = (color: string, thick: number, ...points: [number, number][]) => {
    pen.strokeStyle = color;
    pen.lineWidth = thick;
    pen.beginPath();
    for (const point of points) pen.lineTo(...point);
    pen.stroke();
  };

  function frame(t: number) {
    box('#cfe8f5', 0, 0, width, height);
    for (let i = 0; i < 9; i++)
      box(i % 2 ? '#5b8e7d' : '#477a6c', i * 76 - 10, 70 + ((i * 47) % 60), 58, 240);
    box('#6fa3c4', 0, 250, width, 110);
    // Each glint drifts 60 pixels a second, from -60 to 660, and is 46 wide, so it jumps back only
    // while out of sight.
    for (let i = 0; i < 12; i++) {
      box('#a9cfe3', ((i * 97 + t * 60) % 720) - 60, 268 + ((i * 31) % 84), 46, 3);
    }
    box('#7a5236', 40, 232, 560, 22);
    // Goes from 0 to 1 in a third of a second: at 4.6 seconds it's (4.6 - 4.4) * 3 = 0.6.
    const sunk = t > fall ? Math.min((t - fall) * 3, 1) : 0;
    const x = 70 + Math.min(t, fall) * 62;
    // The wobble starts at 2.6 seconds and takes one second to grow to 0.3 radians; the fall adds
    // up to 1.4.
    const lean = t > 2.6 ? Math.sin(t * 9) * 0.3 * Math.min(t - 2.6, 1) + sunk * 1.4 : 0;
    if (sunk < 1) {
      pen.save();
      // The origin moves to the feet, on the log's upper edge, so that the body turns about them
      // and its heights are negative.
      pen.translate(x, 232 + sunk * 90);
      pen.rotate(lean);
      pen.lineCap = 'round';
      const step = Math.sin(t * 8) * 11;
      line('#33415c', 9, [-step, 0], [0, -32], [step, 0]);
      line('#f25f5c', 18, [0, -36], [0, -66]);
      line('#f25f5c', 7, [-26, -52 - lean * 60], [0, -62], [26, -52 + lean * 60]);
      pen.fillStyle = '#e8b48c';
      pen.beginPath();
      // 7 is more than a full turn, which closes the circle.
      pen.arc(0, -88, 14, 0, 7);
      pen.fill();
      box('#2c2230', -15, -104, 30, 11);
      pen.restore();
    }
    const since = t - fall - 0.25;
    // The drops rise and are back at 280 after about 1.2 seconds, as 1.2 * 2.6 is nearly half a
    // turn of the sine. That's where the loop stops drawing them.
    for (let i = 0; i < 14 && since > 0 && since < 1.2; i++) {
      box('#ffffff', x + (i - 6.5) * 34 * since, 280 - Math.sin(since * 2.6) * (40 + ((i * 29) % 60)), 7, 7);
    }
  }

  const heard = new AudioBuffer({ length: 48_000 * seconds, sampleRate: 48_000, numberOfChannels: 1 });
  const wave = heard.getChannelData(0);
  let stream = 0;
  for (let i = 0; i < wave.length; i++) {
    const since = i / 48_000 - fall - 0.2;
    // Each sample goes only a twentieth of the way to new noise, which dulls it to a murmur. It
    // builds on the sample before, so the order matters.
    stream += ((Math.random() * 2 - 1) * 0.4 - stream) * 0.05;
    const plop = since > 0 ? Math.sin(900 * since * Math.exp(-since * 3)) * Math.exp(-since * 6) : 0;
    wave[i] = stream * 0.8 + plop * 0.5;
  }
  return record({
    canvas,
    // Frame 88 shows 88 / 20 = 4.4 seconds, when the fall begins.
    frame: (i) => frame(i / rate),
    heard,
    rate,
    seconds,
    bits: [220_000, 24_000],
    wholeEvery: 2,
  });
}

encode(async (page) => {
  writeFileSync(OUT, Buffer.from(await page.evaluate(draw), 'base64'));
});
