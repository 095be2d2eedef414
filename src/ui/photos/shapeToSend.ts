import type { VideoShape } from '@/platform/videoShape';
import { VIDEO_MAX_BYTES } from '@/rules';

const SHORT_SIDE = 720;
const SOUND = 256_000;
/** The phone only comes near to what it's asked for. */
const USED = 0.8;
/** More isn't seen at this size; with less, nothing is. */
const MOST = 5_000_000;
const LEAST = 800_000;

type Film = { width: number | null; height: number | null; durationMs: number | null };

/** How a video that is too big is made small enough to be sent. Undefined for one that would be too long for that. */
export function shapeToSend({ width, height, durationMs }: Film): VideoShape | undefined {
  if (!width || !height || !durationMs) return undefined;
  const bitrate = Math.min(MOST, Math.floor((VIDEO_MAX_BYTES * 8 * USED * 1000) / durationMs - SOUND));
  if (bitrate < LEAST) return undefined;
  const scale = Math.min(1, SHORT_SIDE / Math.min(width, height));
  // Videos have an even number of points.
  const side = (length: number) => 2 * Math.round((length * scale) / 2);
  return { width: side(width), height: side(height), bitrate };
}
