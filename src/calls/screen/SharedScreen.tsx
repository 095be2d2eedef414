/*
 * Draws one person's shared screen in a black panel, with a tag saying who shares it. On an
 * upright phone a row of tiles and a hint stand below the panel, and sideways the panel has the
 * whole area. Stage comes here before it weighs its other layouts, as soon as a tile carries a
 * screen track, and hands over that tile and track together.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { CallVideo } from '@/platform/CallVideo';
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { Text } from '@/ui/controls';
import { call } from '@/ui/theme';
import type { CallTile } from '../engine/useCall';
import { TileView } from './TileView';
import { useCallSpace } from './useCallSpace';

type Props = {
  sharer: CallTile;
  screen: CallVideoTrack;
  /**
   * Stage passes the whole list, so the sharer has a tile in the row too.
   */
  tiles: CallTile[];
  personOf: (id: string) => Person;
};

/** Somebody's screen, and under it everybody; sideways the screen alone. */
export function SharedScreen({ sharer, screen, tiles, personOf }: Props) {
  const { top, bottom, insets, landscape } = useCallSpace();
  const person = personOf(sharer.userId);
  // These are distances from the window's edges, so taking 8 off the bottom makes the sideways
  // panel reach lower. Upright it spans the full width and starts 60 below the top inset.
  const area = landscape
    ? { top, bottom: bottom - 8, left: insets.left, right: insets.right }
    : { top: insets.top + 60, bottom, left: 0, right: 0 };
  return (
    <View style={[styles.area, area]}>
      <View style={styles.panel}>
        <View
          accessible
          accessibilityRole="image"
          accessibilityLabel={`${person.displayName}'s shared screen`}
          style={StyleSheet.absoluteFill}
        >
          <CallVideo track={screen} contain style={StyleSheet.absoluteFill} />
        </View>
        <View style={styles.tag}>
          <Text size={13} weight="bold" numberOfLines={1} style={styles.tagText}>
            {sharer.local ? 'You are sharing your screen' : `${firstNameOf(person)} is sharing their screen`}
          </Text>
        </View>
      </View>
      {!landscape && (
        <>
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            style={styles.people}
            contentContainerStyle={styles.row}
          >
            {tiles.map((tile) => (
              <TileView key={tile.userId} tile={tile} person={personOf(tile.userId)} w={120} h={90} fill />
            ))}
          </ScrollView>
          <Text size={13} style={styles.hint}>
            Turn your phone sideways to see it bigger
          </Text>
        </>
      )}
    </View>
  );
}

/**
 * The row of people doesn't grow, so the panel's flex takes all the height that is left. Its
 * content does grow, which centres a few tiles, while many run past the edge and scroll.
 */
const styles = StyleSheet.create({
  area: { position: 'absolute' },
  panel: { flex: 1, backgroundColor: '#000000' },
  tag: {
    position: 'absolute',
    left: 12,
    bottom: 12,
    maxWidth: '90%',
    borderRadius: 12,
    paddingHorizontal: 10,
    paddingVertical: 5,
    backgroundColor: 'rgba(18,13,11,0.72)',
  },
  tagText: { color: call.ink },
  people: { flexGrow: 0 },
  row: { flexGrow: 1, justifyContent: 'center', gap: 8, padding: 10 },
  hint: { color: call.faint, textAlign: 'center', paddingBottom: 8 },
});
