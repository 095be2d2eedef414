export { AnimatedLegendList as GlidingList } from '@legendapp/list/reanimated';
