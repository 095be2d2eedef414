/** Between two cameras beside a film's buttons. */
export const GAP = 8;
export const FULL = 72;
export const SMALL = 54;
/** Narrower ones show too little of a face. */
export const LEAST = 44;

/** How wide cameras are that stand in a row: all of them whole, or with half of the fourth, which shows that there are more. */
export function cameraWidth(room: number, count: number, most: number) {
  const widthOf = (shown: number) => Math.floor((room - (Math.ceil(shown) - 1) * GAP) / shown);
  const whole = widthOf(count);
  return Math.min(most, whole >= LEAST ? whole : widthOf(3.5));
}
