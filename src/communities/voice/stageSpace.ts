import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCall } from '@/calls/engine/useCall';
import { useWindowSize } from '@/platform/windowSize';
import { useSharedScreen } from './voiceHere';

const LEAST_TILE = 140;

/** How high a tile is, by its width. A phone's camera is upright: a low tile would show a forehead. */
const LOW = 9 / 16;
const LEAST_LOW = 0.45;
const UPRIGHT = 4 / 3;

/** The sizes on the stage, in a window of this width with so much standing beside it. */
export function stageSpace(window: number, beside: number, columnsOnPhone = 2) {
  const wide = beside > 0;
  const edge = wide ? 20 : 12;
  const gap = wide ? 10 : 8;
  const available = window - beside - 2 * edge;
  const row = Math.min(available, wide ? 900 : 600);
  const fitting = Math.floor((row + gap) / (LEAST_TILE + gap));
  const columns = wide ? Math.max(2, Math.min(4, fitting)) : columnsOnPhone;
  return {
    edge,
    gap,
    available,
    columns,
    tileWidth: Math.floor((row - (columns - 1) * gap) / columns),
    screenHeight: wide ? Math.min(450, Math.round(available * 0.56)) : Math.round((available * 9) / 16),
  };
}

/** What stands above and below a video that is watched together: the header, what steers it, and the call's buttons. */
const AROUND_VIDEO = 319;
/** So wide that the buttons below it stand side by side. */
const LEAST_VIDEO = 270;

const LEAST_ASIDE = 100;
const WIDEST_ASIDE = 220;

/**
 * The same with a video. In a wide window the tiles stand beside it, since nobody would see them below, unless that is
 * upright or has no room for both.
 */
export function videoSpace(window: number, height: number, beside: number, columnsOnPhone?: number) {
  const space = stageSpace(window, beside, columnsOnPhone);
  const fitting = Math.max(LEAST_VIDEO, Math.round(((height - AROUND_VIDEO) * 16) / 9));
  const room = space.available - space.gap;
  const aside = room - LEAST_VIDEO;
  if (beside === 0 || height > window || aside < LEAST_ASIDE)
    return { ...space, isAside: false, videoWidth: fitting };
  const tileWidth = Math.min(WIDEST_ASIDE, Math.max(Math.min(LEAST_TILE, aside), room - fitting));
  const videoWidth = Math.min(fitting, room - tileWidth);
  return { ...space, isAside: true, columns: 1, tileWidth, videoWidth };
}

/** What stands above the tiles, or beside them. */
type Shown = 'video' | 'screen' | null;

/** How many upright faces stand side by side on a phone: as many as bring most of them into sight. */
export function facesInRow(faces: number, shown: Shown) {
  if (shown === 'video') return faces > 3 ? 4 : 3;
  return shown === 'screen' || faces > 4 ? 3 : 2;
}

/** The header and the call's buttons, and on a phone what steers a video above the tiles. */
const AROUND_TILES = 170;
const AROUND_TILES_AND_VIDEO = 360;

type Tiles = { columns: number; tileWidth: number; gap: number };

/** Tiles without cameras, below a video on a phone: a little lower where that brings the last row into sight. */
export function lowTiles({ columns, tileWidth, gap }: Tiles, faces: number, room: number) {
  const fitting = (room + gap) / Math.ceil(faces / columns) - gap;
  return fitting < tileWidth * LEAST_LOW ? tileWidth * LOW : Math.min(tileWidth * LOW, fitting);
}

/** How high tiles are so that all of them are in sight where there is so much room: upright, if they can be. */
export function heightInSight({ columns, tileWidth, gap }: Tiles, faces: number, room: number) {
  const fitting = (room + gap) / Math.ceil(faces / columns) - gap;
  return Math.min(tileWidth * UPRIGHT, Math.max(tileWidth * LOW, fitting));
}

export function useStageSpace(beside: number, hasVideo: boolean) {
  const { width, height: whole } = useWindowSize();
  const { top, bottom } = useSafeAreaInsets();
  const height = whole - top - bottom;
  const hasCameras = useCall((s) => s.tiles.some(({ camera }) => camera));
  const faces = useCall((s) => s.tiles.length);
  const hasScreen = useSharedScreen() !== null && !hasVideo;
  const isOnPhone = beside === 0 && height > width;
  const shown = hasVideo ? 'video' : hasScreen ? 'screen' : null;
  const columns = hasCameras && isOnPhone ? facesInRow(faces, shown) : 2;
  const space = hasVideo
    ? videoSpace(width, height, beside, columns)
    : { ...stageSpace(width, beside, columns), isAside: false, videoWidth: undefined };
  const { tileWidth, gap, screenHeight } = space;
  const room = height - AROUND_TILES - (hasScreen ? screenHeight + gap : 0);
  let tileHeight = tileWidth * LOW;
  if (hasCameras && isOnPhone) tileHeight = tileWidth * UPRIGHT;
  else if (hasCameras && beside > 0) tileHeight = heightInSight(space, faces, room);
  else if (hasVideo && isOnPhone)
    tileHeight = lowTiles(space, faces, height - AROUND_TILES_AND_VIDEO - screenHeight);
  return { ...space, tileHeight: Math.round(tileHeight) };
}
