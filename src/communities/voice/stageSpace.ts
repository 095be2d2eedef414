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

export const useStageSpace = (beside: number) => stageSpace(useWindowDimensions().width, beside);
