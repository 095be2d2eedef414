import { useWindowDimensions } from 'react-native';
import { useCall } from '@/calls/engine/useCall';

const LEAST_TILE = 140;

/** How high a tile is, by its width. A phone's camera is upright: a low tile would show a forehead. */
const LOW = 9 / 16;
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
    tileWidth: Math.floor((row - (columns - 1) * gap) / columns),
    screenHeight: wide ? Math.min(450, Math.round(available * 0.56)) : Math.round((available * 9) / 16),
  };
}

/** What stands above and below a video that is watched together: the header, what steers it, and the call's buttons. */
const AROUND_VIDEO = 340;
const LEAST_VIDEO = 180;

const WIDEST_ASIDE = 220;

/** The same with a video. In a wide window the tiles stand beside it: below, nobody would see them. */
export function videoSpace(window: number, height: number, beside: number, columnsOnPhone?: number) {
  const space = stageSpace(window, beside, columnsOnPhone);
  const fitting = Math.round((Math.max(LEAST_VIDEO, height - AROUND_VIDEO) * 16) / 9);
  if (beside === 0) return { ...space, videoWidth: fitting };
  const room = space.available - space.gap;
  const tileWidth = Math.min(WIDEST_ASIDE, Math.max(LEAST_TILE, room - fitting));
  return { ...space, tileWidth, videoWidth: Math.min(fitting, room - tileWidth) };
}

/** Beyond so many faces, or with a video above them, three stand side by side: then most are in sight. */
const LARGE_FACES = 4;

export function useStageSpace(beside: number, hasVideo: boolean) {
  const { width, height } = useWindowDimensions();
  const hasCameras = useCall((s) => s.tiles.some(({ camera }) => camera));
  const areMany = useCall((s) => s.tiles.length > LARGE_FACES);
  const isUpright = hasCameras && beside === 0 && height > width;
  const columns = isUpright && (hasVideo || areMany) ? 3 : 2;
  const space = hasVideo
    ? videoSpace(width, height, beside, columns)
    : { ...stageSpace(width, beside, columns), videoWidth: undefined };
  return { ...space, tileHeight: Math.round(space.tileWidth * (isUpright ? UPRIGHT : LOW)) };
}
