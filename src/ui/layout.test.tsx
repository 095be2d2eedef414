/*
 * Sets window and screen sizes and checks that the hook and the plain function agree on what is
 * wide.
 */
import { act, renderHook } from '@testing-library/react-native';
import { Dimensions } from 'react-native';
import { isWideNow, useWide } from './layout';

// Screen width, screen height, window width, outcome. The turned phone passes 640 with 891, yet
// its shorter side of 411 is under 600.
test.each([
  ['a phone', 411, 891, 411, false],
  ['a phone that is turned in a call', 891, 411, 891, false],
  ['a tablet', 1280, 800, 1280, true],
  ['a tablet that gives us half of it', 1280, 800, 630, false],
])('%s', (_, width, height, ours, isWide) => {
  const { result } = renderHook(useWide);
  const size = { scale: 1, fontScale: 1, height };
  act(() => Dimensions.set({ window: { ...size, width: ours }, screen: { ...size, width } }));
  expect([result.current, isWideNow()]).toEqual([isWide, isWide]);
});
