/*
 * Runs the cleaning end to end: it makes pictures and a film that carry known words in their
 * marks, takes the marks out, and compares the results. The words have to be gone, while the
 * decoded picture or the film's packets stay the same. `clean` finds the patches first and then
 * joins the pieces around them. Broken input and input of no known format come last.
 */
import { readFileSync } from 'node:fs';
import path from 'node:path';
import * as mediabunny from 'mediabunny';
import sharp, { type Sharp } from 'sharp';
import { marksIn, piecesOf } from './fileMarks';

/** What is found in any of the files' marks, and nowhere else in them. */
const SECRETS = ['Lumina', 'SN-4711', 'Juno Park', '+48.8583'];
const exif = {
  IFD0: { Make: 'Lumina', Artist: 'Juno Park' },
  IFD2: { BodySerialNumber: 'SN-4711' },
  IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '48/1 51/1 30/1', GPSAreaInformation: '+48.8583' },
};
const XMP =
  '<x:xmpmeta xmlns:x="adobe:ns:meta/"><rdf:RDF xmlns:rdf="http://www.w3.org/1999/02/22-rdf-syntax-ns#"><rdf:Description rdf:about="Juno Park"/></rdf:RDF></x:xmpmeta>';

async function clean(file: Uint8Array): Promise<Buffer> {
  const patches = await marksIn(file.length, (from, to) => file.subarray(from, to));
  return Buffer.concat(piecesOf(patches, file.length, (from, to) => file.subarray(from, to)));
}

const secretsIn = (file: Uint8Array) => SECRETS.filter((secret) => Buffer.from(file).includes(secret));

/** Every point of every picture in it, turned as it's looked at. */
const seen = (file: Uint8Array) =>
  sharp(file, { animated: true }).autoOrient().raw().toBuffer({ resolveWithObject: true });

const points = (count: number) => Uint8Array.from({ length: count * 3 }, (_, at) => (at * at) % 251);
/** No two sides alike. */
const drawn = (width = 24, height = 16) =>
  sharp(points(width * height), { raw: { width, height, channels: 3 } });
const moving = () => sharp(points(9 * 27), { raw: { width: 9, height: 27, pageHeight: 9, channels: 3 } });
const marked = (picture: Sharp) => picture.withExif(exif).withXmp(XMP);
/**
 * Orientation 6 asks for a quarter turn, so losing it would swap width and height in `seen`.
 */
const lying = (picture: Sharp) => marked(picture).withMetadata({ orientation: 6 }).withExifMerge(exif);
/** Behind its colours, where programs put their comments. */
async function commented() {
  const gif = await moving().gif().toBuffer();
  const note = 'Juno Park, Lumina SN-4711';
  // Behind the 13 bytes of header and screen description comes the colour table: with 7 in the low
  // bits of byte 10 it has 256 entries of 3 bytes, and `at` is 781. This counts on the table being
  // there, as the flag for it isn't tested.
  const at = 13 + 3 * 2 ** (((gif[10] ?? 0) & 7) + 1);
  // A comment is a run of blocks, each led by its length, ending with 0. The 25 bytes of the note
  // fit into one, which holds 255 at most.
  const comment = Buffer.from([0x21, 0xfe, note.length, ...Buffer.from(note), 0]);
  // The last piece lies behind the file's end mark, which has to be cut as well.
  return Buffer.concat([gif.subarray(0, at), comment, gif.subarray(at), Buffer.from('+48.8583')]);
}

test.each<[string, () => Promise<Buffer>]>([
  ['JPEG', () => marked(drawn().jpeg()).toBuffer()],
  [
    'JPEG that comes clearer and clearer',
    () => marked(drawn(400, 300).jpeg({ progressive: true })).toBuffer(),
  ],
  ['JPEG of a phone held upright', () => lying(drawn().jpeg()).toBuffer()],
  ['JPEG with colours of its own', () => marked(drawn().jpeg()).withIccProfile('p3').toBuffer()],
  [
    'JPEG with a film of the moment behind it',
    async () => Buffer.concat([await marked(drawn().jpeg()).toBuffer(), Buffer.from('ftyp Lumina +48.8583')]),
  ],
  ['PNG', () => marked(drawn().png()).toBuffer()],
  ['PNG that lies on its side', () => lying(drawn().png()).toBuffer()],
  ['WebP', () => marked(drawn().webp()).toBuffer()],
  ['WebP that lies on its side', () => lying(drawn().webp()).toBuffer()],
  ['WebP that moves', () => marked(moving().webp()).toBuffer()],
  ['AVIF, built like the HEIC of phones', () => marked(drawn().avif()).toBuffer()],
  ['GIF that moves', commented],
])('%s: it tells nothing but its picture, which stays as it was', async (_, make) => {
  const file = await make();
  // Without this a file that never held the words would pass the check after cleaning.
  expect(secretsIn(file)).not.toEqual([]);
  const cleaned = await clean(file);
  expect(secretsIn(cleaned)).toEqual([]);
  const [before, after] = [await seen(file), await seen(cleaned)];
  expect(after.info).toEqual(before.info);
  expect(after.data.equals(before.data)).toBe(true);
  const about = async (bytes: Buffer) => {
    const { orientation, icc, delay, loop } = await sharp(bytes).metadata();
    // A missing orientation means upright, the same as 1, so cleaning may drop the value.
    return { orientation: orientation ?? 1, icc, delay, loop };
  };
  expect(await about(cleaned)).toEqual(await about(file));
  // A second cleaning must find nothing left to change.
  expect(await clean(cleaned)).toEqual(cleaned);
});

test('a film tells neither place nor device, and plays as before', async () => {
  const { ALL_FORMATS, BufferSource, BufferTarget, Conversion, Input, Mp4OutputFormat, Output } = mediabunny;
  const open = (bytes: Uint8Array) => new Input({ formats: ALL_FORMATS, source: new BufferSource(bytes) });
  const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() });
  const input = open(readFileSync(path.join(__dirname, '../../../service/world/film.webm')));
  const tags = { artist: 'Juno Park', raw: { '©xyz': '+48.8583+002.2945/', '©mak': 'Lumina' } };
  await (await Conversion.init({ input, output, tags })).execute();
  // A box of 15 bytes: 4 for the length, 4 for the type and 7 of content. It stands beside the
  // film, where the patch turns it into a free box of the same length.
  const note = Buffer.from('\0\0\0\x0fuuidSN-4711');
  const film = Buffer.concat([new Uint8Array(output.target.buffer ?? new ArrayBuffer(0)), note]);
  expect(secretsIn(film)).toEqual(SECRETS);

  const cleaned = await clean(film);
  expect(secretsIn(cleaned)).toEqual([]);
  // Samples are found by their offsets in the file, so bytes that moved would give other packets
  // here.
  const packets = async (bytes: Uint8Array) => {
    const track = await open(bytes).getPrimaryVideoTrack();
    const sink = track && new mediabunny.EncodedPacketSink(track);
    const all: string[] = [];
    for await (const { timestamp, data } of sink?.packets() ?? []) {
      all.push(`${timestamp} ${Buffer.from(data).toString('base64')}`);
    }
    return all;
  };
  const before = await packets(film);
  // Without a track the list is empty, and two empty lists would be equal.
  expect(before.length).toBeGreaterThan(10);
  expect(await packets(cleaned)).toEqual(before);
});

test('what is no picture, or a broken one, goes as it is', async () => {
  const photo = await marked(drawn().jpeg()).toBuffer();
  // The last text holds a box that claims 2 bytes, less than its own head of 8, which ends the
  // walk with no patch.
  const files = ['', 'GIF', 'a text', '\xff\xd8\xff', 'RIFF\x04\0\0\0WEBP', '\0\0\0\x08ftyp\0\0\0\x02moov'];
  for (const text of files) expect((await clean(Buffer.from(text, 'latin1'))).toString('latin1')).toBe(text);
  expect(secretsIn(await clean(photo.subarray(0, -40)))).toEqual([]);
});
