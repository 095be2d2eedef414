/** Draws the minute that the local service's player shows for every video: npm exec tsx scripts/clockFilm.ts */
import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { type Encoder, encode } from './encoder';

const OUT = path.join(import.meta.dirname, '../service/calls/player/clock.webm');

/**
 * Runs in the page: a night passes over the sea in a minute, under a clock. Each second has its tone. The lowest
 * squares say the tenths of a second in binary, so that a test can read how far a picture is.
 */
async function draw() {
  const { record } = window as unknown as Encoder;
  const [width, height, rate, seconds, sampled] = [640, 360, 10, 60, 48_000];
  const canvas = new OffscreenCanvas(width, height);
  const pen = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  const disc = (color: string, x: number, y: number, r: number) => {
    pen.fillStyle = color;
    pen.beginPath();
    pen.arc(x, y, r, 0, 7);
    pen.fill();
  };

  function frame(i: number) {
    const t = i / rate;
    const sky = pen.createLinearGradient(0, 0, 0, 250);
    sky.addColorStop(0, '#141a3c');
    sky.addColorStop(1, '#6b4a7d');
    pen.fillStyle = sky;
    pen.fillRect(0, 0, width, 250);
    for (let star = 0; star < 40; star++)
      disc('#fff6d8', (star * 173) % 640, (star * 97) % 210, (star % 3) * 0.6 + 0.6);
    const turn = Math.PI * (t / seconds);
    disc('#ffe9b0', 320 - 270 * Math.cos(turn), 230 - 180 * Math.sin(turn), 24);
    pen.fillStyle = '#1d2547';
    pen.fillRect(0, 250, width, 110);
    pen.fillStyle = '#39447a';
    for (let wave = 0; wave < 14; wave++)
      pen.fillRect(((wave * 89 + t * 12) % 720) - 60, 258 + ((wave * 23) % 56), 52, 2);
    pen.fillStyle = '#ffffff';
    pen.font = '700 96px sans-serif';
    pen.textAlign = 'center';
    pen.fillText(`0:${String(Math.floor(t)).padStart(2, '0')}`, 320, 170);
    for (let bit = 0; bit < 10; bit++) {
      pen.fillStyle = (i >> bit) & 1 ? '#ffffff' : '#000000';
      pen.fillRect(600 - bit * 64, 328, 32, 32);
    }
  }

  const heard = new AudioBuffer({ length: sampled * seconds, sampleRate: sampled, numberOfChannels: 1 });
  const wave = heard.getChannelData(0);
  for (let i = 0; i < wave.length; i++) {
    const since = (i / sampled) % 1;
    const high = Math.floor(i / sampled) % 15 === 0 ? 880 : 440;
    wave[i] = Math.sin(2 * Math.PI * high * since) * Math.exp(-since * 14) * 0.4;
  }
  return record({ canvas, frame, heard, rate, seconds, bits: [50_000, 12_000], wholeEvery: 2 });
}

encode(async (page) => {
  writeFileSync(OUT, Buffer.from(await page.evaluate(draw), 'base64'));
});
