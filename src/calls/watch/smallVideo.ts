const MOST = 200;

/** How big the shared video is in a corner of an upright window. */
export function smallVideo(windowWidth: number) {
  const width = Math.min(MOST, Math.round(windowWidth * 0.46));
  return { width, height: (width * 9) / 16 };
}
/** How far it stays from what is above it. */
export const SMALL_VIDEO_GAP = 8;
