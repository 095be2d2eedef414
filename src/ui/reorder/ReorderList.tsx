import { type ComponentProps, memo, type ReactNode, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { guardDrag } from '@/platform/lists';
import { DragRow } from './DragRow';
import { useDrag } from './useDrag';
import { useGrowing } from './useGrowing';

type Props<Item> = {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  /** The same function each time, or every row is drawn again. */
  renderItem: (item: Item) => ReactNode;
  /** Hears every key in the new order, and shows that at once. */
  onReorder: (keys: string[]) => void;
  /** A row was held, and let go where it was. */
  onHold: (item: Item) => void;
  enabled?: boolean;
};

/**
 * A column of equal rows, of which one can be held and dragged to another place, or moved there by Alt and the arrow
 * keys. The rows themselves offer it to screen readers, by `useRowMove`.
 */
export function ReorderList<Item>(props: Props<Item>) {
  const { items, keyOf, renderItem, onReorder, onHold, enabled = true } = props;
  const [drag, held] = useDrag({
    keys: items.map(keyOf),
    onReorder,
    onHold: (key) => {
      const item = items.find((other) => keyOf(other) === key);
      if (item) onHold(item);
    },
  });
  const column = useRef<View>(null);
  useEffect(() => guardDrag(column.current, drag.isDragging), [drag]);
  const [pan] = useState(() => drag.pan());
  const drawn = useGrowing(items.length);

  return (
    <GestureDetector gesture={pan.enabled(enabled)} touchAction="pan-y">
      <View ref={column}>
        {items.slice(0, drawn).map((item, at) => {
          const id = keyOf(item);
          return (
            <Row
              key={id}
              id={id}
              item={item}
              renderItem={renderItem}
              drag={drag}
              isFirst={at === 0}
              isHeld={id === held}
              movable={enabled}
            />
          );
        })}
      </View>
    </GestureDetector>
  );
}

type RowProps<Item> = Pick<Props<Item>, 'renderItem'> &
  Omit<ComponentProps<typeof DragRow>, 'children'> & {
    item: Item;
  };

/** Memoised, because a long list is drawn again for each of its rows that changes. */
const Row = memo(function Row<Item>({ item, renderItem, ...row }: RowProps<Item>) {
  return <DragRow {...row}>{renderItem(item)}</DragRow>;
}) as <Item>(props: RowProps<Item>) => ReactNode;
