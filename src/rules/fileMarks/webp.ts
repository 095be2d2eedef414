import { onlyOrientation } from './exif';
import { bytesOf, cut, join, lowFirstAt, numberIn, type Patch, textAt } from './patch';

const KEPT = /^(VP8[ LX]|ALPH|ANIM|ANMF|ICCP)$/;
/** In the first chunk's flags. */
const HAS_EXIF = 0x08;
const HAS_XMP = 0x04;

const lowFirst = (number: number) => numberIn(4, number).reverse();

export function webp(bytes: Uint8Array): Patch[] {
  const patches: Patch[] = [];
  const fileEnd = Math.min(8 + lowFirstAt(bytes, 4, 4), bytes.length);
  let flagsAt = 0;
  let flags = 0;
  for (let at = 12; at < fileEnd; ) {
    const type = textAt(bytes, at, 4);
    const length = lowFirstAt(bytes, at + 4, 4);
    const end = Math.min(at + 8 + length + (length % 2), bytes.length);
    if (type === 'VP8X') {
      flagsAt = at + 8;
      flags = (bytes[flagsAt] ?? 0) & ~(HAS_EXIF | HAS_XMP);
    }
    if (!KEPT.test(type)) {
      const exif = type === 'EXIF' && onlyOrientation(bytes.subarray(at + 8, end));
      if (exif) flags |= HAS_EXIF;
      patches.push(
        exif ? { from: at, to: end, by: join(bytesOf(type), lowFirst(exif.length), exif) } : cut(at, end),
      );
    }
    at = end;
  }
  if (fileEnd < bytes.length) patches.push(cut(fileEnd, bytes.length));
  if (patches.length === 0) return [];
  if (flagsAt > 0) patches.unshift({ from: flagsAt, to: flagsAt + 1, by: Uint8Array.of(flags) });
  const less = patches.reduce((sum, { from, to, by }) => sum + to - from - by.length, 0);
  return [{ from: 4, to: 8, by: lowFirst(bytes.length - less - 8) }, ...patches];
}
