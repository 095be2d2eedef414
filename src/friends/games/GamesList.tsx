/*
 * Lays out ready-made rows of games in a scrolling list, with a header, something to show when
 * there are no rows, and a credit for the covers at the end.
 */
import { LegendList } from '@legendapp/list/react-native';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { GameEntry } from '@/core/constellationRecords';
import { column } from '@/ui/layout';
import { IgdbCredit } from '../profile/IgdbCredit';

/** One row, with a key of its own. */
export type ListRow = { key: string; row: ReactElement };

/**
 * The games come beside the rows because a row is a finished element, and its cover can't be read
 * from it.
 */
type Props = { top: ReactElement; rows: ListRow[]; games: readonly GameEntry[]; empty?: ReactElement };

/** Somebody's games, with whose covers they are. */
export function GamesList({ top, rows, games, empty }: Props) {
  const { bottom } = useSafeAreaInsets();
  // Rows aren't recycled, since one may keep state, such as a game's row being swiped open, that
  // must not pass to another game. The credit appears once at least one game has a cover.
  return (
    <LegendList
      data={rows}
      keyExtractor={({ key }) => key}
      renderItem={({ item }) => item.row}
      estimatedItemSize={74}
      recycleItems={false}
      ListHeaderComponent={top}
      ListEmptyComponent={empty}
      ListFooterComponent={
        <View style={[styles.credit, { paddingBottom: bottom + 24 }]}>
          {games.some(({ cover }) => cover) && <IgdbCredit />}
        </View>
      }
      contentContainerStyle={column}
      style={styles.list}
    />
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  credit: { alignItems: 'flex-end', paddingHorizontal: 16 },
});
