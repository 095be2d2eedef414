import { useWindowDimensions } from 'react-native';

const LEAST_TILE = 140;

/** The sizes on the stage, in a window of this width with so much standing beside it. */
export function stageSpace(window: number, beside: number) {
  const wide = beside > 0;
  const edge = wide ? 20 : 12;
  const gap = wide ? 10 : 8;
  const available = window - beside - 2 * edge;
  const row = Math.min(available, wide ? 900 : 600);
  const fitting = Math.floor((row + gap) / (LEAST_TILE + gap));
  const columns = wide ? Math.max(2, Math.min(4, fitting)) : 2;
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
export function videoSpace(window: number, height: number, beside: number) {
  const space = stageSpace(window, beside);
  const fitting = Math.round((Math.max(LEAST_VIDEO, height - AROUND_VIDEO) * 16) / 9);
  if (beside === 0) return { ...space, videoWidth: fitting };
  const room = space.available - space.gap;
  const tileWidth = Math.min(WIDEST_ASIDE, Math.max(LEAST_TILE, room - fitting));
  return { ...space, tileWidth, videoWidth: Math.min(fitting, room - tileWidth) };
}

export function useStageSpace(beside: number, hasVideo: boolean) {
  const { width, height } = useWindowDimensions();
  return hasVideo
    ? videoSpace(width, height, beside)
    : { ...stageSpace(width, beside), videoWidth: undefined };
}
