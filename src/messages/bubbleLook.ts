import type { Palette } from '@/ui/theme';
import type { TextLook } from './Formatted';

const isWhite = ({ meInk }: Palette) => meInk === '#FFFFFF';

/** Marks a part of my bubble. White text, which some accents bring, needs a darker ground instead of a lighter one. */
export const washOnMine = (c: Palette, strength: number) =>
  isWhite(c) ? `rgba(0,0,0,${strength * 0.6})` : `rgba(255,255,255,${strength})`;

export function bubbleLook(c: Palette, dark: boolean, mine: boolean, high: boolean): TextLook {
  if (mine) {
    return {
      size: 16,
      ink: c.meInk,
      link: c.meInk,
      quoteLine: high ? c.meInk : isWhite(c) ? 'rgba(255,255,255,0.5)' : 'rgba(42,20,6,0.35)',
      quoteInk: c.meInk,
      inlineCodeBg: washOnMine(c, 0.32),
      spoilerBg: '#2A1406',
    };
  }
  return {
    size: 16,
    ink: c.ink,
    link: c.accentText,
    quoteLine: high ? c.fieldLine : dark ? 'rgba(255,255,255,0.25)' : '#D9C7B8',
    quoteInk: c.muted,
    inlineCodeBg: dark ? 'rgba(255,255,255,0.08)' : 'rgba(36,23,15,0.07)',
    spoilerBg: dark ? '#F5EDE6' : '#24170F',
  };
}
