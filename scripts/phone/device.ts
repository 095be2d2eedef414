/** The phone that is played. Set otherwise by `SIZE=1100x800`, `TEXT=1.5` for larger texts, `DARK=1`, and `HIGH=1` for high contrast. */

const { SIZE = '390x844', TEXT = '1', DARK, HIGH } = process.env;

export const [WIDTH = 0, HEIGHT = 0] = SIZE.split('x').map(Number);
export const IS_TABLET = Math.min(WIDTH, HEIGHT) >= 600;
export const TEXT_SCALE = Number(TEXT);
export const IS_DARK = !!DARK;
export const IS_HIGH_CONTRAST = !!HIGH;
/** The phone's own bars, which lie over the app. On a phone that is turned they stand at its sides, as does its camera. */
export const INSETS =
  WIDTH > HEIGHT && !IS_TABLET
    ? { top: 24, bottom: 0, left: 40, right: 48 }
    : { top: 40, bottom: 48, left: 0, right: 0 };
export const PIXELS = 3;
