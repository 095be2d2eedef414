import type { View } from 'react-native';
import type { Place } from './place';

/** Where a view stands now. `measureInWindow` would count from below the status bar, behind which the app begins. */
export const placeOf = (view: View) =>
  new Promise<Place>((tell) => view.measure((_x, _y, w, h, x, y) => tell({ x, y, w, h })));
