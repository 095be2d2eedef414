/** Between two tiles. */
export const GAP = 8;
/** Between the tiles and the edge of their area. */
export const INSET = 10;
const MOST_COLUMNS = 4;
const TOO_SMALL = 110;

/** How wide a face in a camera's picture is, by its height: what of a tile is wider or higher shows only what is around it. */
const FACE = 3 / 4;

type Area = { width: number; height: number };
type Layout = { columns: number; w: number; h: number };

/**
 * The size of the cells that show `count` people as big as they fit; past that the area scrolls. `seen`: some have
 * their camera on.
 */
export function gridLayout(area: Area, count: number, landscape: boolean, seen = false): Layout {
  const width = area.width - 2 * INSET;
  const height = area.height - 2 * INSET;
  const cellWidth = (columns: number) => (width - (columns - 1) * GAP) / columns;
  const people = Math.max(1, count);
  const scoreOf = (w: number, h: number) => {
    const least = Math.min(w, h);
    return seen && least >= TOO_SMALL ? TOO_SMALL + Math.min(w, h * FACE) : least;
  };

  let best: Layout = { columns: 1, w: width, h: height };
  let score = -1;
  for (let columns = 1; columns <= Math.min(people, MOST_COLUMNS); columns++) {
    const rows = Math.ceil(people / columns);
    const w = cellWidth(columns);
    const h = (height - (rows - 1) * GAP) / rows;
    if (scoreOf(w, h) <= score) continue;
    score = scoreOf(w, h);
    best = { columns, w, h };
  }
  if (Math.min(best.w, best.h) >= TOO_SMALL) return best;
  const columns = landscape ? 4 : 3;
  const w = cellWidth(columns);
  return { columns, w, h: landscape ? 0.75 * w : 1.3 * w };
}
