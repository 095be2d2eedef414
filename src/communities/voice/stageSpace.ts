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
    tileWidth: Math.floor((row - (columns - 1) * gap) / columns),
    screenHeight: wide ? Math.min(450, Math.round(available * 0.56)) : Math.round((available * 9) / 16),
  };
}

/** What stands above and below a video that is watched together: the header, what steers it, and the call's buttons. */
const AROUND_VIDEO = 340;
const LEAST_VIDEO = 180;

export function useStageSpace(beside: number) {
  const { width, height } = useWindowDimensions();
  const videoHeight = Math.max(LEAST_VIDEO, height - AROUND_VIDEO);
  return { ...stageSpace(width, beside), videoWidth: Math.round((videoHeight * 16) / 9) };
}
