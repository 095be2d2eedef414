import type { CallTile } from '../engine/useCall';

type Featured = { tile: CallTile | undefined; video: 'screen' | 'camera' | null };

/** Who is worth showing where there is room for one, and how. Never me. */
export function featured(tiles: CallTile[]): Featured {
  const others = tiles.filter((tile) => !tile.local);
  const sharing = others.find((tile) => tile.screen);
  if (sharing) return { tile: sharing, video: 'screen' };
  const seen = others.filter((tile) => tile.camera);
  const speaking = (people: CallTile[]) => people.find((tile) => tile.speaking) ?? people[0];
  return seen.length > 0
    ? { tile: speaking(seen), video: 'camera' }
    : { tile: speaking(others), video: null };
}
