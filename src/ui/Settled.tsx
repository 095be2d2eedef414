import { View, type ViewProps } from 'react-native';
import { useSettled } from './useSettled';

/**
 * A row that goes when it's answered or removed, at its place in the list: the next one that comes up there can't be
 * pressed by the second tap of two.
 */
export const Settled = ({ at, ...view }: ViewProps & { at: number }) => (
  <View pointerEvents={useSettled(at, true) ? 'auto' : 'none'} {...view} />
);
