/*
 * Lays out items of any type as rows of equal tiles in a scrolling list. The list knows only rows:
 * the items are cut into them here, and each row draws its tiles through the caller's renderTile.
 * Keys come from keyOf, so they must be unique among the items.
 */
import { LegendList } from '@legendapp/list/react-native';
import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { tapsWithKeyboard } from '@/platform/lists';

type Props<T> = {
  items: readonly T[];
  keyOf: (item: T) => string;
  renderTile: (item: T) => ReactNode;
  /**
   * At least 1, as the rows are counted by dividing by it.
   */
  columns: number;
  /** Of a tile: its width to its height. */
  ratio: number;
  header?: ReactElement;
  footer?: ReactElement;
  onEnd?: () => void;
};

/** Tiles of one shape, so that nothing moves when their pictures come. */
export function TileGrid<T>(props: Props<T>) {
  const { items, keyOf, renderTile, columns, ratio, header, footer, onEnd } = props;
  // Seven items in three columns make ceil(7 / 3) = 3 rows, of 3, 3 and 1. No items make no rows.
  const rows = Array.from({ length: Math.ceil(items.length / columns) }, (_, row) =>
    items.slice(row * columns, (row + 1) * columns),
  );
  // Empty places for a short last row. With 1 item in 3 columns there are 2, without which the
  // single tile would stretch over the whole width.
  const gaps = (row: readonly T[]) => Array.from({ length: columns - row.length }, (_, at) => at);
  return (
    <LegendList
      data={rows}
      extraData={renderTile}
      keyExtractor={(row) => (row[0] === undefined ? '' : keyOf(row[0]))}
      renderItem={({ item: row }) => (
        <View style={styles.row}>
          {row.map((item) => (
            <View key={keyOf(item)} style={[styles.tile, { aspectRatio: ratio }]}>
              {renderTile(item)}
            </View>
          ))}
          {gaps(row).map((at) => (
            <View key={at} style={styles.tile} />
          ))}
        </View>
      )}
      estimatedItemSize={360 / columns / ratio}
      recycleItems={false}
      ListHeaderComponent={header}
      ListFooterComponent={footer}
      onEndReached={onEnd}
      onEndReachedThreshold={0.5}
      {...tapsWithKeyboard}
      style={styles.fill}
      contentContainerStyle={styles.content}
    />
  );
}

/**
 * Used between tiles and below each row, so the spacing is the same both ways.
 */
const GAP = 8;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { paddingLeft: 16, paddingRight: 16, paddingBottom: GAP },
  row: { flexDirection: 'row', gap: GAP, paddingBottom: GAP },
  tile: { flex: 1, minWidth: 0 },
});
