import { type ComponentProps, memo, type ReactNode, use, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { useScrollOffset } from 'react-native-reanimated';
import { haptic } from '@/core/device/haptic';
import { guardDrag } from '@/platform/lists';
import { DragRow } from '@/ui/reorder/DragRow';
import { DragPage, useEdgeScroll } from '@/ui/reorder/edgeScroll';
import { useDrag } from '@/ui/reorder/useDrag';
import { useGrowing } from '@/ui/reorder/useGrowing';

const HOLD_MS = 220;

export type ReorderItem = {
  id: string;
  /** Others make room, and stay where they are. */
  movable: boolean;
  /** Also for whoever presses slowly: a finger or mouse that rests takes hold of the row. */
  onPress: () => void;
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
  const scrolled = useScrollOffset(use(DragPage));
  const [drag, held] = useDrag(
    {
      keys: items.map(({ id }) => id),
      range: bounds ?? rangeOf(items),
      onReorder: (ids) => {
        haptic.success();
        onReorder(ids);
      },
      onHold: (key) => items.find(({ id }) => id === key)?.onPress(),
    },
    { holdMs: HOLD_MS, scrolled },
  );
  useEdgeScroll(drag, held !== null, scrolled);
  const column = useRef<View>(null);
  useEffect(() => guardDrag(column.current, drag.isDragging), [drag]);
  const drawn = useGrowing(items.length);
  return (
    // What is dragged beyond the end lies over what follows.
    <View ref={column} style={{ zIndex: 1, minHeight: items.length * (rowHeight + gap), marginBottom: -gap }}>
      {items.slice(0, drawn).map((item, at) => (
        <Row
          key={item.id}
          {...item}
          drag={drag}
          isFirst={at === 0}
          isHeld={item.id === held}
          height={rowHeight}
          gap={gap}
        />
      ))}
    </View>
  );
}

function rangeOf(items: ReorderItem[]): [number, number] {
  const first = items.findIndex(({ movable }) => movable);
  return first < 0 ? [0, 0] : [first, items.findLastIndex(({ movable }) => movable)];
}

type RowProps = ReorderItem &
  Pick<ComponentProps<typeof DragRow>, 'drag' | 'isFirst' | 'isHeld'> & { height: number; gap: number };

/** Memoised, because the list is drawn again when one of its rows is held. On a row that stays, a finger only scrolls. */
const Row = memo(function Row({ render, height, gap, ...row }: RowProps) {
  const [pan] = useState(() => row.drag.pan(row.id));
  return (
    <DragRow {...row}>
      <GestureDetector gesture={pan.enabled(row.movable)} touchAction="pan-y">
        <View collapsable={false} style={{ height, marginBottom: gap }}>
          {render()}
        </View>
      </GestureDetector>
    </DragRow>
  );
});
