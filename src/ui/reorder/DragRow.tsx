/*
 * Draws a row at an offset taken from the shared `drag`, and offers its children a way to move it
 * by steps. The same `move` serves the keys and `RowMove`; a row that isn't movable gets no keys
 * and a null there. Only the first row hands its layout to `drag.measure`.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { moveKeys } from '@/platform/lists';
import { useTheme } from '../theme';
import { type Move, RowMove } from './rowMoves';
import type { Drag } from './useDrag';

type Props = {
  id: string;
  drag: Drag;
  isFirst: boolean;
  isHeld: boolean;
  movable: boolean;
  children: ReactNode;
};

/** One row of a column: follows the finger that holds it, and makes room for another that is dragged. */
export function DragRow({ id, drag, isFirst, isHeld, movable, children }: Props) {
  const { c } = useTheme();
  // The held row follows the finger's travel, the others their own offset.
  const place = isHeld ? drag.travel : drag.offsetOf(id);
  const following = useAnimatedStyle(() => ({
    transform: [{ translateY: place.get() }, { scale: isHeld ? 1.02 : 1 }],
  }));
  const move: Move = (by) => drag.moveBy(id, by);
  return (
    <Animated.View
      onLayout={isFirst ? drag.measure : undefined}
      {...(movable && moveKeys(move))}
      style={[{ backgroundColor: c.bg }, isHeld && styles.held, following]}
    >
      <RowMove value={movable ? move : null}>{children}</RowMove>
    </Animated.View>
  );
}

/**
 * Lifts the held row above its neighbours while it passes over them.
 */
const styles = StyleSheet.create({
  held: { zIndex: 1, elevation: 8, boxShadow: '0 8px 24px rgba(0,0,0,0.25)' },
});
