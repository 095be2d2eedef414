import { onlyOrientation } from './exif';
import { bytesOf, join, numberAt, type Patch, type ReadPart, textAt } from './patch';

/** Films of phones, and photos as HEIC or AVIF, are boxes in boxes: a length, a type of four letters, and what it holds. */
type Box = { type: string; from: number; start: number; to: number };

/**
 * Films are long, and tell by places in the file where things are. So nothing moves: what goes is written over, and
 * only the boxes that can hold some of it are read.
 */
export async function boxes(size: number, read: ReadPart): Promise<Patch[]> {
  const patches: Patch[] = [];
  for (let at = 0; at + 8 <= size; ) {
    const box = boxAt(await read(at, Math.min(at + 16, size)), 0, size - at);
    if (!box) break;
    const next = at + box.to;
    if (box.type === 'moov') {
      const film = await read(at, next);
      patches.push(...notesIn(film, box).map((note) => blank(note, at)));
    }
    // Programs and cameras put some of it beside the film.
    if (box.type === 'uuid') patches.push(blank(box, at));
    if (box.type === 'meta') patches.push(...(await itemsIn(await read(at, next), box, at, read)));
    at = next;
  }
  return patches.sort((a, b) => a.from - b.from);
}

/** Null for what is none. A length of 1 means that the true one follows, and 0 that it's the last. */
function boxAt(bytes: Uint8Array, from: number, end: number): Box | null {
  const length = numberAt(bytes, from, 4);
  const isLong = length === 1;
  const to = length === 0 ? end : from + (isLong ? numberAt(bytes, from + 8, 8) : length);
  const start = from + (isLong ? 16 : 8);
  return to < start || to > end ? null : { type: textAt(bytes, from + 4, 4), from, start, to };
}

function boxesIn(bytes: Uint8Array, start: number, end: number): Box[] {
  const found: Box[] = [];
  for (let at = start; at + 8 <= end; ) {
    const box = boxAt(bytes, at, end);
    if (!box) break;
    found.push(box);
    at = box.to;
  }
  return found;
}

/** In a film and each of its tracks, these hold the place, the device, and what programs add. */
const notesIn = (bytes: Uint8Array, { start, to }: Box): Box[] =>
  boxesIn(bytes, start, to).flatMap((box) => {
    if (box.type === 'trak') return notesIn(bytes, box);
    return box.type === 'udta' || box.type === 'meta' ? [box] : [];
  });

/** Players skip a box that calls itself free. */
const blank = ({ from, to }: Box, at: number): Patch => ({
  from: at + from + 4,
  to: at + to,
  by: join(bytesOf('free'), new Uint8Array(to - from - 8)),
});

/** A photo's marks are items beside the picture, which a list names and another one finds. */
async function itemsIn(meta: Uint8Array, box: Box, at: number, read: ReadPart): Promise<Patch[]> {
  const inside = boxesIn(meta, box.start + 4, box.to);
  const held = (type: string) => inside.find((other) => other.type === type);
  const [names, places, data] = [held('iinf'), held('iloc'), held('idat')];
  if (!names || !places) return [blank(box, at)];
  const marks = marksNamedIn(meta, names);
  const patches: Patch[] = [];
  for (const { id, inData, from, length } of placesIn(meta, places)) {
    const type = marks.get(id);
    if (!type || length === 0 || (inData && !data)) continue;
    const start = inData ? at + (data?.start ?? 0) + from : from;
    const old = await read(start, start + length);
    patches.push({ from: start, to: start + old.length, by: type === 'Exif' ? emptied(old) : spaces(old) });
  }
  return patches;
}

function marksNamedIn(meta: Uint8Array, { start, to }: Box): Map<number, string> {
  const marks = new Map<number, string>();
  for (const entry of boxesIn(meta, start + (meta[start] === 0 ? 6 : 8), to)) {
    const idLength = meta[entry.start] === 3 ? 4 : 2;
    const type = textAt(meta, entry.start + 6 + idLength, 4);
    if (type === 'Exif' || type === 'mime') marks.set(numberAt(meta, entry.start + 4, idLength), type);
  }
  return marks;
}

/** Where each item's parts lie, in the file or in the box for small data. */
function placesIn(meta: Uint8Array, { start }: Box) {
  const version = meta[start] ?? 0;
  let at = start + 4;
  const next = (length: number) => {
    at += length;
    return numberAt(meta, at - length, length);
  };
  const sizes = next(2);
  const [fromLength, lengthLength, baseLength] = [sizes >> 12, (sizes >> 8) & 15, (sizes >> 4) & 15];
  const indexLength = version > 0 ? sizes & 15 : 0;
  const idLength = version < 2 ? 2 : 4;
  const found: { id: number; inData: boolean; from: number; length: number }[] = [];
  for (let items = next(idLength); items > 0 && at < meta.length; items--) {
    const id = next(idLength);
    const inData = version > 0 && (next(2) & 15) === 1;
    next(2);
    const base = next(baseLength);
    for (let parts = next(2); parts > 0 && at < meta.length; parts--) {
      next(indexLength);
      found.push({ id, inData, from: base + next(fromLength), length: next(lengthLength) });
    }
  }
  return found;
}

const spaces = (old: Uint8Array) => new Uint8Array(old.length).fill(0x20);

/** As long as before. It begins with how far behind that number the Exif itself lies. */
function emptied(old: Uint8Array): Uint8Array<ArrayBuffer> {
  const exif =
    onlyOrientation(old.subarray(4 + numberAt(old, 0, 4))) ?? bytesOf('MM\0*\0\0\0\x08\0\0\0\0\0\0');
  const by = new Uint8Array(old.length);
  if (4 + exif.length <= by.length) by.set(exif, 4);
  return by;
}
