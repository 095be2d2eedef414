import { readFileSync } from 'node:fs';
import path from 'node:path';
import { chromium, type Page } from '@playwright/test';
import { getChromium } from './chromium';

const ENCODER = path.join(import.meta.dirname, '../node_modules/mediabunny/dist/bundles/mediabunny.cjs');

type Take = {
  canvas: OffscreenCanvas;
  /** Draws what is seen `i` pictures after the start. */
  frame: (i: number) => void | Promise<void>;
  heard: AudioBuffer;
  rate: number;
  seconds: number;
  /** Bits a second of the pictures, and of the sound. */
  bits: [pictures: number, sound: number];
  /** Seconds from one whole picture to the next. */
  wholeEvery: number;
};

/** Found by what runs in the page. */
export type Encoder = { record: (take: Take) => Promise<string> };

/** Runs in the page: a film, in base64. */
async function record({ canvas, frame, heard, rate, seconds, bits, wholeEvery }: Take) {
  const { AudioBufferSource, BufferTarget, CanvasSource, Output, WebMOutputFormat } = (
    window as unknown as { Mediabunny: typeof import('mediabunny') }
  ).Mediabunny;
  const output = new Output({ format: new WebMOutputFormat(), target: new BufferTarget() });
  const pictures = new CanvasSource(canvas, { codec: 'vp8', bitrate: bits[0], keyFrameInterval: wholeEvery });
  const sound = new AudioBufferSource({ codec: 'opus', bitrate: bits[1] });
  output.addVideoTrack(pictures, { frameRate: rate });
  output.addAudioTrack(sound);
  await output.start();
  await sound.add(heard);
  for (let i = 0; i < seconds * rate; i++) {
    await frame(i);
    await pictures.add(i / rate, 1 / rate);
  }
  await output.finalize();
  const bytes = new Uint8Array(output.target.buffer as ArrayBuffer);
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}

/** Node can't encode films, so a browser does: in a page that has an `Encoder`. */
export async function encode(work: (page: Page) => Promise<void>) {
  const browser = await chromium.launch({ executablePath: getChromium() });
  const page = await browser.newPage();
  // Only pages of a safe origin may encode.
  await page.route('http://localhost/', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  await page.goto('http://localhost/');
  await page.addScriptTag({ content: 'var __name = (it) => it;' });
  await page.addScriptTag({ content: readFileSync(ENCODER, 'utf8') });
  await page.addScriptTag({ content: `window.record = ${record}` });
  await work(page);
  await browser.close();
}
