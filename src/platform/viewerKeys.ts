import type { View } from 'react-native';

/** What turns the pages and zooms without fingers; a phone has neither. */
export const onViewerKeys = (
  _view: View | null,
  _turn: (to: 'before' | 'after') => void,
  _zoom: (factor: number, x: number, y: number) => void,
) => {};
