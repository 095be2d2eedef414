import { EXIF, onlyOrientation } from './exif';
import { bytesOf, cut, join, numberAt, numberIn, type Patch, textAt } from './patch';

const END = 0xd9;
const COMMENT = 0xfe;
/** What programs add, and a picture's look depends on. */
const KEPT = /^(JFIF\0|ICC_PROFILE\0|Adobe)/;

const isAdded = (marker: number) => (marker >= 0xe0 && marker <= 0xef) || marker === COMMENT;
/** Those within the picture's own data have no length. */
const isBare = (marker: number) => marker <= 0x01 || (marker >= 0xd0 && marker <= 0xd8);

export function jpeg(bytes: Uint8Array): Patch[] {
  const patches: Patch[] = [];
  for (let at = bytes.indexOf(0xff); at >= 0; at = bytes.indexOf(0xff, at)) {
    const marker = bytes[at + 1] ?? 0;
    if (marker === END) {
      // Some cameras put a film of the moment behind the photo, or more pictures with marks of their own.
      if (at + 2 < bytes.length) patches.push(cut(at + 2, bytes.length));
      break;
    }
    if (marker === 0xff) at += 1;
    else if (isBare(marker)) at += 2;
    else {
      const end = at + 2 + Math.max(2, numberAt(bytes, at + 2, 2));
      if (isAdded(marker) && !KEPT.test(textAt(bytes, at + 4, 12))) {
        patches.push({ from: at, to: Math.min(end, bytes.length), by: turned(bytes.subarray(at + 4, end)) });
      }
      at = end;
    }
  }
  return patches;
}

function turned(segment: Uint8Array): Uint8Array<ArrayBuffer> {
  const exif = textAt(segment, 0, EXIF.length) === EXIF && onlyOrientation(segment);
  if (!exif) return new Uint8Array();
  return join(bytesOf('\xff\xe1'), numberIn(2, 2 + EXIF.length + exif.length), bytesOf(EXIF), exif);
}
