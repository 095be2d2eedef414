import type { BoardTile } from '@/core/records';

const WIDTH: { [Kind in BoardTile['kind']]: 'full' | 'half' } = {
  games: 'full',
  into: 'full',
  constellation: 'half',
  note: 'half',
  playing: 'half',
};

type Row = { full: boolean; tiles: BoardTile[] };

/** Narrow tiles stand two by two, in their order; a wide one has a row of its own. A newer kind isn't drawn. */
export function boardRows(tiles: readonly BoardTile[]): Row[] {
  const rows: Row[] = [];
  for (const tile of tiles) {
    if (!Object.hasOwn(WIDTH, tile.kind)) continue;
    const full = WIDTH[tile.kind] === 'full';
    const last = rows.at(-1);
    if (!full && last && !last.full && last.tiles.length === 1) last.tiles.push(tile);
    else rows.push({ full, tiles: [tile] });
  }
  return rows;
}
