/** Background and ink. */
export const PALETTE = [
  ['#FBDCC4', '#8A3005'],
  ['#D7E5F5', '#1E4E8C'],
  ['#DDEBD9', '#2F6B3A'],
  ['#EADCF5', '#5B3A8C'],
  ['#F5DCDC', '#8C2F2F'],
  ['#F3E7C5', '#6E5310'],
  ['#E2E8EC', '#3A4B57'],
] as const;

/** The same text always gets the same colours, on every client. */
export function colorsFor(text: string) {
  let hash = 0;
  for (const character of text) hash = (hash * 31 + character.charCodeAt(0)) >>> 0;
  return PALETTE[hash % PALETTE.length] ?? PALETTE[0];
}
