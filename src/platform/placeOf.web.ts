import type { View } from 'react-native';
import type { Place } from './place';

/** Where a view stands now. `measure` would leave out how far it's moved or enlarged. */
export const placeOf = (view: View) =>
  new Promise<Place>((tell) => view.measureInWindow((x, y, w, h) => tell({ x, y, w, h })));
