import { createHash } from 'node:crypto';
import type { Context } from 'hono';
import { MIB, PHOTO_MAX_BYTES } from '@/rules';
import { bytes, refuse } from './http';
import { imageSize } from './media';

export type Picture = { version: string; type: string; bytes: Uint8Array };

export const picture = (type: string, bytes: Uint8Array): Picture => ({
  version: createHash('sha256').update(bytes).digest('hex').slice(0, 16),
  type,
  bytes,
});

/** A version never changes its picture, so clients may keep it for good. */
export function sendPicture(c: Context, picture: Picture | null, version: string) {
  if (!picture || picture.version !== version) return refuse(404, 'That picture is gone.');
  return sendKept(c, picture, version);
}

export function sendKept(c: Context, { type, bytes }: Omit<Picture, 'version'>, version: string, more = {}) {
  const tag = `"${version}"`;
  const headers = {
    ETag: tag,
    'Cache-Control': 'private, max-age=31536000, immutable',
    'X-Content-Type-Options': 'nosniff',
    ...more,
  };
  if (c.req.header('If-None-Match')?.includes(tag)) return c.body(null, 304, headers);
  return c.body(bytes as Uint8Array<ArrayBuffer>, 200, { ...headers, 'Content-Type': type });
}

/** More than phones' cameras take. A small file can hold a picture that fills a phone's memory once it's drawn. */
const MOST_POINTS = 50_000_000;

/** The picture that a call brings as its whole body. */
export async function takePicture(c: Context) {
  const type = c.req.header('Content-Type') ?? '';
  if (!/^image\/(jpeg|png|gif|webp)$/.test(type)) refuse(400, "That picture can't be used.");
  const file = await bytes(c, PHOTO_MAX_BYTES, `Pictures can be at most ${PHOTO_MAX_BYTES / MIB} MB.`);
  const size = (await imageSize(file)) ?? refuse(400, "That picture can't be used.");
  if (size.width * size.height > MOST_POINTS) refuse(400, 'That picture is too large.');
  return { ...picture(type, file), ...size };
}
