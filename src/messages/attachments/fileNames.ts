import { unturned } from '@/rules';

/** Letters before the last dot. File systems count bytes, up to 255, and a letter can take four. */
const LONGEST = 55;

/** A received name is one name inside its folder, whatever it says. */
export function savedName(name: string): string {
  const safe = unturned(name)
    .replace(/[/\\\0]/g, '_')
    .trim();
  if (/^\.{0,2}$/.test(safe)) return 'file';
  const [, stem = '', extension = ''] = /^(.*?)(\.[^.]{1,8})?$/s.exec(safe) ?? [];
  const letters = [...stem];
  return letters.length > LONGEST ? letters.slice(0, LONGEST).join('') + extension : safe;
}

/** The server keeps every photo as WebP, whatever it was. */
export const savedPhotoName = (name: string) => savedName(`${name.replace(/\.[^.]*$/, '') || 'photo'}.webp`);
