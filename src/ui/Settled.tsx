import { useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import { useSteady } from '@/core/useSteady';

/**
 * A press means what somebody saw. Two rules hold everywhere, without a word from any screen: the second tap of two
 * never presses what the first one brought there (`platform/strayTaps`), and what a link opened takes no press at once
 * (`AfterLink`). What comes, goes or moves by itself says so, by the first of these that fits:
 *
 * - `useSettled`: something else takes the place of what could be pressed there.
 * - `Settled`: rows of which others go by themselves.
 * - `useStillBelow`: rows below a view that comes and goes by itself.
 * - `Shield`: over all of it, for a moment after something went that had covered it.
 *
 * One and the same button that would do too much by two taps asks `isSecondTap` of `openScreen`.
 */
const TAP_ON_ITS_WAY_MS = 350;

/**
 * False for a moment after something else has come into place. With `atOnce`, what is there from the beginning can be
 * pressed.
 */
export function useSettled(inPlace: string | number, atOnce = false): boolean {
  return useSteady(inPlace, TAP_ON_ITS_WAY_MS, atOnce ? inPlace : null) === inPlace;
}

/** For what a list scrolls, as its `contentContainerStyle`: a list that takes no touch at all stops under the finger. */
export const pressedIf = (isStill: boolean): ViewStyle => ({ pointerEvents: isStill ? 'auto' : 'none' });

/** A row at its place in the list, which changes as those before it go. */
export const Settled = ({ at, ...view }: ViewProps & { at: number }) => (
  <View pointerEvents={useSettled(at, true) ? 'auto' : 'none'} {...view} />
);

/** False for a moment after the view that gets the `onLayout` has pushed what stands below it. */
export function useStillBelow() {
  const [height, setHeight] = useState<number>();
  const steady = useSteady(height, TAP_ON_ITS_WAY_MS);
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    // In a browser it has no size while another screen covers it.
    if (layout.width > 0) setHeight(layout.height);
  };
  // Its first height has pushed nothing that anybody had seen.
  return [steady === undefined || steady === height, onLayout] as const;
}

/** Takes all presses, and nobody sees it. */
export const Shield = () => (
  <View collapsable={false} onStartShouldSetResponder={() => true} style={StyleSheet.absoluteFill} />
);
