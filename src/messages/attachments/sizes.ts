import type { Attachment } from '@/core/records';

/** How wide attachments are drawn, where there is room. */
export const WIDTH = 240;
const MAX_HEIGHT = 320;
/** A strip of a few lines is still there to be tapped. */
const MIN_HEIGHT = 44;
const STICKER = 150;

type Size = Pick<Attachment, 'width' | 'height'>;

/** The frame of a picture before it is there: upright ones are narrower, but no narrower than a part of the width. */
function frame({ width, height }: Size, otherwise: number, narrowest: number) {
  const ratio = width && height ? width / height : otherwise;
  const drawn = ratio >= 1 ? WIDTH : WIDTH * Math.max(ratio, narrowest);
  return { width: drawn, height: Math.max(MIN_HEIGHT, Math.min(MAX_HEIGHT, drawn / ratio)) };
}

export const photoFrame = (photo: Size) => frame(photo, 4 / 3, 0.6);
export const videoFrame = ({ video }: Pick<Attachment, 'video'>) => frame(video ?? {}, 16 / 9, 0.56);

export function stickerSize(sticker: Size) {
  const width = sticker.width || STICKER;
  const height = sticker.height || STICKER;
  const scale = Math.min(1, STICKER / Math.max(width, height));
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}
