import { boxes } from './boxes';
import { gif } from './gif';
import { jpeg } from './jpeg';
import { type Patch, type ReadPart, textAt } from './patch';
import { png } from './png';
import { webp } from './webp';

const FORMATS: [at: number, text: string, find: (bytes: Uint8Array) => Patch[]][] = [
  [0, '\xff\xd8\xff', jpeg],
  [0, '\x89PNG', png],
  [0, 'GIF8', gif],
  [8, 'WEBP', webp],
];

/**
 * What a photo or film tells beside itself: where and when it was taken, with which device, by whom, and what programs
 * noted in it. Answers what to take out, or to put in its place. The picture stays the same, and the same way up.
 */
export async function marksIn(size: number, read: ReadPart): Promise<Patch[]> {
  const start = await read(0, Math.min(size, 12));
  if (textAt(start, 4, 4) === 'ftyp') return boxes(size, read);
  const find = FORMATS.find(([at, text]) => textAt(start, at, text.length) === text)?.[2];
  return find ? find(await read(0, size)) : [];
}

/** The file's pieces with that done. `cut` gives those that stay as they are. */
export function piecesOf<Piece>(
  patches: readonly Patch[],
  size: number,
  cut: (from: number, to: number) => Piece,
): (Piece | Uint8Array<ArrayBuffer>)[] {
  const ends = [0, ...patches.map(({ to }) => to)];
  return [
    ...patches.flatMap(({ from, by }, index) => [cut(ends[index] ?? 0, from), by]),
    cut(ends.at(-1) ?? 0, size),
  ];
}
