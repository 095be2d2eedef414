// For a viewer that steps through scales of the photo's natural size; a zoom of null is the fitted photo. Pans and the
// focus are measured from the centre of the screen. The app's own, in messages/viewer, goes by the fitted photo instead,
// and how far is written there.

export const ZOOM_MAX = 8;
export const ZOOM_STEP = 1.25;

type Size = { w: number; h: number };
type Point = { x: number; y: number };

const isFitted = (scale: number, fit: number) => scale <= fit + 0.000001;

/** The largest scale at which all of a photo shows; small ones aren't enlarged. */
export function fitScale(image: Size, box: Size) {
  if (Math.min(image.w, image.h, box.w, box.h) <= 0) return 1;
  return Math.min(1, box.w / image.w, box.h / image.h);
}

export function stepZoom(scale: number, fit: number, direction: number) {
  const next = direction > 0 ? Math.min(scale * ZOOM_STEP, ZOOM_MAX) : scale / ZOOM_STEP;
  return isFitted(next, fit) ? null : next;
}

/** What a double tap does: to the natural size or twice the fitted one, and back. */
export function toggleZoom(zoom: number | null, fit: number) {
  if (zoom !== null && !isFitted(zoom, fit)) return null;
  return fit < 1 ? 1 : Math.min(fit * 2, ZOOM_MAX);
}

/** Holds a pan where the photo still covers the screen, or is centred if it's smaller. */
export function clampPan(pan: Point, image: Size, scale: number, box: Size): Point {
  const hold = (offset: number, drawn: number, side: number) => {
    const bound = Math.max((drawn - side) / 2, 0);
    return Math.min(Math.max(offset, -bound), bound);
  };
  return { x: hold(pan.x, image.w * scale, box.w), y: hold(pan.y, image.h * scale, box.h) };
}

/** The pan after a change of scale that leaves what is under the focus where it is. */
export function zoomAround(pan: Point, before: number, after: number, focus: Point): Point {
  const ratio = after / before;
  return { x: focus.x - (focus.x - pan.x) * ratio, y: focus.y - (focus.y - pan.y) * ratio };
}
