import { LegendList } from '@legendapp/list/react-native';
import type { AnimatedLegendList } from '@legendapp/list/reanimated';

/** No row glides in a browser (`rowsGlide`), and a list that could costs more at each change. */
export const GlidingList = LegendList as typeof AnimatedLegendList;
