import type { FontName } from './fontNames';

/** What a style names to draw with a font. */
export const fontFamily = (name: FontName): string => name;
