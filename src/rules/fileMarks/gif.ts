/*
 * Walks a GIF block by block and lists the stretches to cut: comments, application notes it
 * doesn't know, and whatever follows the end mark. Pictures and other extensions are stepped over.
 * A byte it doesn't expect ends the walk, with the cuts found so far.
 */
import { cut, type Patch, textAt } from './patch';

const END = 0x3b;
const EXTENSION = 0x21;
const IMAGE = 0x2c;
const COMMENT = 0xfe;
const APPLICATION = 0xff;
/** How often it plays, and its colours. All others are programs' notes. */
const KEPT = /^(NETSCAPE|ANIMEXTS|ICCRGBG1)/;

export function gif(bytes: Uint8Array): Patch[] {
  const patches: Patch[] = [];
  /** A table of colours that the flags tell of. */
  const colors = (flags = 0) => (flags & 0x80 ? 3 * 2 ** ((flags & 7) + 1) : 0);
  const behindBlocks = (from: number) => {
    let at = from;
    while (bytes[at]) at += 1 + (bytes[at] ?? 0);
    return Math.min(at + 1, bytes.length);
  };
  let at = 13 + colors(bytes[10]);
  while (bytes[at] === EXTENSION || bytes[at] === IMAGE) {
    if (bytes[at] === IMAGE) {
      // 11 is the 10 bytes that describe the image plus the code size behind its colours.
      at = behindBlocks(at + 11 + colors(bytes[at + 9]));
      continue;
    }
    const end = behindBlocks(at + 2);
    const kind = bytes[at + 1];
    const isNote = kind === APPLICATION && !KEPT.test(textAt(bytes, at + 3, 8));
    if (kind === COMMENT || isNote) patches.push(cut(at, end));
    at = end;
  }
  if (bytes[at] === END && at + 1 < bytes.length) patches.push(cut(at + 1, bytes.length));
  return patches;
}
