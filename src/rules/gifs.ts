import { GIF_MEDIA_URL, GIF_PAGE_URL } from './hosts';

const FALLBACK = `GIF: ${GIF_PAGE_URL}`;

export const isGifId = (value: unknown): value is string =>
  typeof value === 'string' && /^[A-Za-z0-9]{5,40}$/.test(value);

export const gifUrl = (id: unknown, size: 'small' | 'full' = 'small') =>
  isGifId(id) ? `${GIF_MEDIA_URL}/media/${id}/${size === 'small' ? '200w.webp' : 'giphy.webp'}` : '';

/** The message of a GIF, for clients that can't show one. */
export const gifFallback = (gif: { id: string }) => FALLBACK + gif.id;

export const isGifFallback = (body: string) =>
  body.startsWith(FALLBACK) && /^[A-Za-z0-9]+$/.test(body.slice(FALLBACK.length));

/** The size at which a GIF is drawn in a square: fitted, and at most twice as large as it is. */
export function gifSize(size: { width?: number | null; height?: number | null }, box = 260) {
  const width = size.width && size.width > 0 ? size.width : box;
  const height = size.height && size.height > 0 ? size.height : box * 0.75;
  const scale = Math.min(box / width, box / height, 2);
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}
