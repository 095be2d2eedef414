import { fileTypeLabel } from '@/rules';

const TYPES: Record<string, string> = {
  PNG: 'image/png',
  JPG: 'image/jpeg',
  JPEG: 'image/jpeg',
  GIF: 'image/gif',
  WEBP: 'image/webp',
  MP4: 'video/mp4',
  M4V: 'video/mp4',
  MOV: 'video/quicktime',
  WEBM: 'video/webm',
  OGG: 'audio/ogg',
  M4A: 'audio/mp4',
  MP3: 'audio/mpeg',
  WAV: 'audio/wav',
  PDF: 'application/pdf',
};

export const typeOf = (name: string) => TYPES[fileTypeLabel(name)] ?? 'application/octet-stream';

export function imageSize(bytes: Uint8Array): { width: number; height: number } | null {
  const data = Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  if (data.length < 32) return null;
  if (data.toString('latin1', 1, 4) === 'PNG') {
    return { width: data.readUInt32BE(16), height: data.readUInt32BE(20) };
  }
  if (data.toString('latin1', 0, 3) === 'GIF') {
    return { width: data.readUInt16LE(6), height: data.readUInt16LE(8) };
  }
  if (data.toString('latin1', 8, 12) === 'WEBP') {
    const kind = data.toString('latin1', 12, 16);
    if (kind === 'VP8X') return { width: data.readUIntLE(24, 3) + 1, height: data.readUIntLE(27, 3) + 1 };
    if (kind === 'VP8L') {
      const packed = data.readUInt32LE(21);
      return { width: (packed & 0x3fff) + 1, height: ((packed >> 14) & 0x3fff) + 1 };
    }
    return { width: data.readUInt16LE(26) & 0x3fff, height: data.readUInt16LE(28) & 0x3fff };
  }
  if (data.readUInt16BE(0) !== 0xffd8) return null;
  // JPEG: the size stands in the frame header, behind segments that each tell their length.
  for (let at = 2; at + 9 < data.length && data[at] === 0xff; at += 2 + data.readUInt16BE(at + 2)) {
    const marker = data[at + 1] ?? 0;
    const isFrame = marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker);
    if (isFrame) return { width: data.readUInt16BE(at + 7), height: data.readUInt16BE(at + 5) };
  }
  return null;
}

/** Length and size of an MP4 or MOV film; null for what isn't one. */
export function videoSize(bytes: Uint8Array) {
  const data = Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const header = data.indexOf('mvhd');
  if (header < 0 || header + 32 > data.length) return null;
  const long = data[header + 4] === 1;
  const scale = data.readUInt32BE(header + (long ? 24 : 16));
  const duration = long ? Number(data.readBigUInt64BE(header + 28)) : data.readUInt32BE(header + 20);
  let [width, height] = [0, 0];
  for (let track = data.indexOf('tkhd'); track >= 0; track = data.indexOf('tkhd', track + 4)) {
    const end = track - 4 + data.readUInt32BE(track - 4);
    if (end > data.length) break;
    width ||= data.readUInt16BE(end - 8);
    height ||= data.readUInt16BE(end - 4);
  }
  return { width, height, durationMs: scale ? Math.round((duration / scale) * 1000) : 0 };
}
