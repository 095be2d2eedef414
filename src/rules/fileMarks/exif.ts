import { bytesOf, join, lowFirstAt, numberAt, numberIn, textAt } from './patch';

const ORIENTATION = 0x0112;
const UPRIGHT = 1;

/** Most phones store an upright photo lying on its side, and say how to turn it among all else that Exif holds. */
function orientationIn(exif: Uint8Array): number {
  const read = textAt(exif, 0, 2) === 'II' ? lowFirstAt : numberAt;
  const list = read(exif, 4, 4);
  const end = list + 2 + 12 * read(exif, list, 2);
  for (let at = list + 2; at < end && at < exif.length; at += 12) {
    if (read(exif, at, 2) === ORIENTATION) return read(exif, at + 8, 2);
  }
  return UPRIGHT;
}

/** Some formats have it before the Exif itself, and some files where it shouldn't be. */
export const EXIF = 'Exif\0\0';

/** Exif that says how to turn the picture and nothing else. Null where that's to be left as it is. */
export function onlyOrientation(exif: Uint8Array): Uint8Array<ArrayBuffer> | null {
  const start = textAt(exif, 0, EXIF.length) === EXIF ? EXIF.length : 0;
  const orientation = orientationIn(exif.subarray(start));
  if (orientation <= UPRIGHT || orientation > 8) return null;
  const entry = [
    numberIn(2, ORIENTATION),
    numberIn(2, 3),
    numberIn(4, 1),
    numberIn(2, orientation),
    numberIn(2, 0),
  ];
  return join(bytesOf('MM\0*'), numberIn(4, 8), numberIn(2, 1), ...entry, numberIn(4, 0));
}
