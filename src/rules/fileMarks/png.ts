import { onlyOrientation } from './exif';
import { bytesOf, cut, join, numberAt, numberIn, type Patch, textAt } from './patch';

/** What every reader must know begins with a capital. Of the rest, these say how the picture looks or moves. */
const KEPT = /^([A-Z]|tRNS|gAMA|cHRM|sRGB|iCCP|sBIT|bKGD|hIST|sPLT|pHYs|cICP|mDCV|cLLI|acTL|fcTL|fdAT)/;

export function png(bytes: Uint8Array): Patch[] {
  const patches: Patch[] = [];
  for (let at = 8; at < bytes.length; ) {
    const type = textAt(bytes, at + 4, 4);
    const end = Math.min(at + 12 + numberAt(bytes, at, 4), bytes.length);
    if (!KEPT.test(type)) {
      const exif = type === 'eXIf' && onlyOrientation(bytes.subarray(at + 8, end - 4));
      patches.push(exif ? { from: at, to: end, by: chunk(type, exif) } : cut(at, end));
    }
    at = end;
    if (type === 'IEND') {
      if (at < bytes.length) patches.push(cut(at, bytes.length));
      break;
    }
  }
  return patches;
}

function chunk(type: string, data: Uint8Array) {
  const checked = join(bytesOf(type), data);
  return join(numberIn(4, data.length), checked, numberIn(4, checksum(checked)));
}

/** The CRC-32 that ends each chunk. */
function checksum(bytes: Uint8Array): number {
  let sum = -1;
  for (const byte of bytes) {
    sum ^= byte;
    for (let bit = 0; bit < 8; bit++) sum = (sum >>> 1) ^ (sum & 1 ? 0xedb88320 : 0);
  }
  return ~sum >>> 0;
}
