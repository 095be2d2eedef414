export type Size = { width: number; height: number };
export type CropRect = Size & { originX: number; originY: number };

export const MAX_ZOOM = 5;

export const circleFor = (windowWidth: number) => Math.min(windowWidth - 32, 420);

/** At zoom 1 the shorter side spans the circle. */
export const baseScale = (image: Size, circle: number) => circle / Math.min(image.width, image.height);

/** Holds an offset so that the circle never leaves the image, whose side is `length` points at zoom 1. */
export function hold(offset: number, length: number, zoom: number, circle: number): number {
  'worklet';
  const room = Math.max(0, (length * zoom - circle) / 2);
  return Math.min(room, Math.max(-room, offset));
}

/** The square of the image that the circle covers, in whole pixels. */
export function cropRect(image: Size, circle: number, zoom: number, tx: number, ty: number): CropRect {
  const scale = baseScale(image, circle) * zoom;
  const side = Math.min(circle / scale, image.width, image.height);
  const origin = (length: number, offset: number) =>
    Math.round(Math.min(length - side, Math.max(0, length / 2 - offset / scale - side / 2)));
  const whole = Math.round(side);
  return {
    originX: origin(image.width, tx),
    originY: origin(image.height, ty),
    width: whole,
    height: whole,
  };
}
