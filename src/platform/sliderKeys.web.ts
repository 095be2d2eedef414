import type { ViewProps } from 'react-native';

const UP = ['ArrowRight', 'ArrowUp'];
const DOWN = ['ArrowLeft', 'ArrowDown'];

/** Lets a slider be moved without touching it: up by 1, down by -1. */
export const sliderKeys = (move: (by: 1 | -1) => void) =>
  ({
    onKeyDown(event: KeyboardEvent) {
      const isUp = UP.includes(event.key);
      if (!isUp && !DOWN.includes(event.key)) return;
      event.preventDefault();
      event.stopPropagation();
      move(isUp ? 1 : -1);
    },
  }) as ViewProps;
