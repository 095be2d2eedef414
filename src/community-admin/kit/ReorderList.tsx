import { type ReactNode, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { haptic } from '@/core/device/haptic';
import { guardDrag } from '@/platform/rowDragging';
import { DragRow } from '@/ui/reorder/DragRow';
import { type Drag, useDrag } from '@/ui/reorder/useDrag';

const HOLD_MS = 220;

export type ReorderItem = {
  id: string;
  /** Others make room, and stay where they are. */
  movable: boolean;
  render: () => ReactNode;
};

type Props = {
  items: ReorderItem[];
  rowHeight: number;
  gap?: number;
  /** The first and last place that a row may take. Without it, those that movable rows have now. */
  bounds?: [number, number];
  /** Hears every id in the new order, and shows that at once. */
  onReorder: (ids: string[]) => void;
};

/** A column of rows, some of which can be dragged to another place once they are held. */
export function ReorderList({ items, rowHeight, gap = 0, bounds, onReorder }: Props) {
  const [drag, held] = useDrag(
    {
      keys: items.map(({ id }) => id),
      range: bounds ?? rangeOf(items),
      onReorder: (ids) => {
        haptic.success();
        onReorder(ids);
      },
    },
    HOLD_MS,
  );
  const column = useRef<View>(null);
  useEffect(() => guardDrag(column.current, drag.isDragging), [drag]);
  return (
    <View ref={column} style={{ marginBottom: -gap }}>
      {items.map(({ id, movable, render }, at) => (
        <DragRow key={id} id={id} drag={drag} isFirst={at === 0} isHeld={id === held} movable={movable}>
          <Held id={id} drag={drag} movable={movable}>
            <View style={{ height: rowHeight, marginBottom: gap }}>{render()}</View>
          </Held>
        </DragRow>
      ))}
    </View>
  );
}

function rangeOf(items: ReorderItem[]): [number, number] {
  const first = items.findIndex(({ movable }) => movable);
  return first < 0 ? [0, 0] : [first, items.findLastIndex(({ movable }) => movable)];
}

type HeldProps = { id: string; drag: Drag; movable: boolean; children: ReactNode };

/** Where a row is held to drag it. On one that stays, a finger only scrolls. */
function Held({ id, drag, movable, children }: HeldProps) {
  const [pan] = useState(() => drag.pan(id));
  return (
    <GestureDetector gesture={pan.enabled(movable)} touchAction="pan-y">
      <View collapsable={false}>{children}</View>
    </GestureDetector>
  );
}
