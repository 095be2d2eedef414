import { fileTypeLabel } from '@/rules';

// Both are loaded at their first use: the service starts without them.
const sharp = () => require('sharp') as typeof import('sharp').default;
const mediabunny = () => require('mediabunny') as typeof import('mediabunny');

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

/** What isn't in the table goes out as mere bytes, pages and scripts above all. */
export function typeOf(name: string) {
  const label = fileTypeLabel(name);
  return (Object.hasOwn(TYPES, label) && TYPES[label]) || 'application/octet-stream';
}

const PICTURES = ['jpeg', 'png', 'gif', 'webp', 'avif', 'heif'];

/** As it's looked at: a phone stores an upright photo lying on its side, and says how to turn it. */
export async function imageSize(bytes: Uint8Array) {
  try {
    const { format, autoOrient } = await sharp()(bytes).metadata();
    return PICTURES.includes(format) ? { width: autoOrient.width, height: autoOrient.height } : null;
  } catch {
    return null;
  }
}

/** Null for what isn't a film. Those that a browser recorded don't tell their length: it's counted. */
export async function videoSize(bytes: Uint8Array) {
  const { ALL_FORMATS, BufferSource, Input } = mediabunny();
  const input = new Input({ formats: ALL_FORMATS, source: new BufferSource(bytes) });
  try {
    const track = await input.getPrimaryVideoTrack();
    if (!track) return null;
    const [width, height, seconds] = [
      await track.getDisplayWidth(),
      await track.getDisplayHeight(),
      await input.computeDuration(),
    ];
    return { width, height, durationMs: Math.round(seconds * 1000) };
  } catch {
    return null;
  } finally {
    input.dispose();
  }
}

const PREVIEW = { width: 800, height: 800, fit: 'inside', withoutEnlargement: true } as const;

const made = new WeakMap<Uint8Array, Partial<Record<'preview' | 'full', Promise<Uint8Array>>>>();

/** A picture turned upright, as WebP. It's made when somebody first asks for it, and kept as long as the picture. */
export function asWebp(bytes: Uint8Array, form: 'preview' | 'full') {
  const kept = made.get(bytes) ?? {};
  made.set(bytes, kept);
  const turned = () => sharp()(bytes, { animated: true, failOn: 'none' }).autoOrient();
  kept[form] ??= (form === 'full' ? turned() : turned().resize(PREVIEW)).webp().toBuffer();
  return kept[form];
}

const STICKER = 320;

/** A photo as a sticker: small, with corners so round that it looks cut out. */
export async function cutOut(bytes: Uint8Array) {
  const small = { width: STICKER, height: STICKER, fit: 'inside', withoutEnlargement: true } as const;
  const { data, info } = await sharp()(bytes, { failOn: 'none' })
    .autoOrient()
    .resize(small)
    .png()
    .toBuffer({ resolveWithObject: true });
  const { width, height } = info;
  const shape = `<svg width="${width}" height="${height}"><rect width="100%" height="100%" rx="${Math.min(width, height) / 4}"/></svg>`;
  const cut = sharp()(data).composite([{ input: Buffer.from(shape), blend: 'dest-in' }]);
  return { width, height, type: 'image/webp', bytes: (await cut.webp().toBuffer()) as Uint8Array };
}
