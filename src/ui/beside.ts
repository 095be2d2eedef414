import { useState } from 'react';
import type { LayoutChangeEvent, ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import type { Place } from '@/platform/place';
import { pressedPlace } from '@/platform/pressedPlace';
import { useWindowSize } from '@/platform/windowSize';
import { useWide } from './layout';

/** How wide a sheet is that stands beside something. */
const WIDTH = 380;
/** From what it stands beside, and from the window's edges. */
const GAP = 8;

type Room = { width: number; top: number; bottom: number };

/**
 * Where a sheet of this height stands: below what was pressed, above it, to its right or left, whatever leaves it in
 * sight; else as near as it fits. Without anything to stand beside, in the middle.
 */
export function placeBeside(
  pressed: Place | null,
  height: number,
  room: Room,
): { left: number; top: number } {
  const lowest = Math.max(room.top + GAP, room.bottom - GAP - height);
  if (!pressed) return { left: (room.width - WIDTH) / 2, top: (room.top + lowest) / 2 };
  const { x, y, w, h } = pressed;
  const farthest = room.width - GAP - WIDTH;
  const within = (left: number) => Math.max(GAP, Math.min(left, farthest));
  // The near edges of both stand in line.
  const left = within(x <= farthest ? x : x + w - WIDTH);
  const [below, above] = [y + h + GAP, y - GAP - height];
  if (below <= lowest) return { left, top: below };
  // What was pressed may lie behind the keyboard by now.
  if (above >= room.top + GAP) return { left, top: Math.min(above, lowest) };
  const [right, before] = [x + w + GAP, x - GAP - WIDTH];
  const top = Math.max(room.top + GAP, Math.min(y, lowest));
  if (right <= farthest) return { left: right, top };
  return { left: within(before), top };
}

/** On a wide window: how a sheet stands beside what opened it. Undefined on a narrow one. */
export function useBeside() {
  const wide = useWide();
  const window = useWindowSize();
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardHeight();
  const [sheet, setSheet] = useState<{ height: number; pressed: Place | null }>();
  if (!wide) return undefined;
  const room = { width: window.width, top: insets.top, bottom: window.height - insets.bottom - keyboard };
  const style: ViewStyle = {
    position: 'absolute',
    width: WIDTH,
    maxHeight: room.bottom - room.top - 2 * GAP,
    // It is measured out of sight. Below the window, a browser would scroll to a field that takes the keyboard there.
    ...(sheet ? placeBeside(sheet.pressed, sheet.height, room) : { top: -window.height }),
  };
  return {
    isAlone: sheet?.pressed === null,
    style,
    onLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
      // The menu in which this was chosen is gone by now.
      setSheet((before) => ({ height: layout.height, pressed: before ? before.pressed : pressedPlace() })),
  };
}
