import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import type { Person } from '@/core/records';
import { moveKeyboardTo } from '@/platform/reach';
import { useWindowSize } from '@/platform/windowSize';
import type { CallTile } from '../engine/useCall';
import { GAP, gridLayout, INSET } from './gridLayout';
import { placeOfTile, TileView } from './TileView';
import { tileEntering, tileExiting, tileLayout } from './tileMotion';

type Props = {
  tiles: CallTile[];
  /** The ids of those who are still being rung. */
  ringing: string[];
  /** The ids of those who have answered, and have no tile yet. */
  arriving?: string[];
  personOf: (id: string) => Person;
  pinned: string | null;
  /** Called with the person whose tile is tapped. */
  onPin: (id: string) => void;
  /** How far the tiles stay from the window's edges. */
  top: number;
  bottom: number;
  left?: number;
  right?: number;
};

type Item = { id: string; tile?: CallTile; ringing: boolean };

/** Everybody in a call, as big as they fit, or one of them big and the others in a strip. */
export function Grid({
  tiles,
  ringing,
  arriving = [],
  personOf,
  pinned,
  onPin,
  top,
  bottom,
  left = 0,
  right = 0,
}: Props) {
  const window = useWindowSize();
  const landscape = window.width > window.height;
  const area = { width: window.width - left - right, height: window.height - top - bottom };
  const here = new Set(tiles.map((tile) => tile.userId));
  const lastPinned = useLastPinned(pinned);
  const items: Item[] = [
    ...tiles.map((tile) => ({ id: tile.userId, tile, ringing: false })),
    ...arriving.map((id) => ({ id, ringing: false })),
    ...ringing.filter((id) => !here.has(id)).map((id) => ({ id, ringing: true })),
  ];

  const big = items.find(({ id }) => id === pinned);
  const draw = ({ id, tile, ringing }: Item, w: number, h: number, fill = true) => (
    <TileView tile={tile} person={personOf(id)} w={w} h={h} ringing={ringing} onPress={onPin} fill={fill} />
  );
  const gliding = (item: Item, w: number, h: number) => (
    <Animated.View
      key={item.id}
      layout={tileLayout}
      // What is about to grow in takes no keyboard yet.
      entering={item.id === lastPinned ? undefined : tileEntering}
      exiting={tileExiting}
    >
      {draw(item, w, h)}
    </Animated.View>
  );

  if (big) {
    const [w, h] = landscape ? [150, 100] : [130, 100];
    const beside = landscape ? w + GAP_TO_STRIP : 0;
    const below = landscape ? 0 : h + GAP_TO_STRIP;
    return (
      <View style={[styles.area, styles.pinned, { top, bottom, left, right }, landscape && styles.row]}>
        {draw(big, area.width - 2 * INSET - beside, area.height - 2 * INSET - below, false)}
        <ScrollView
          horizontal={!landscape}
          showsHorizontalScrollIndicator={false}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={styles.strip}
        >
          {items.filter((item) => item !== big).map((item) => gliding(item, w, h))}
        </ScrollView>
      </View>
    );
  }
  const isSeen = tiles.some(({ camera }) => camera);
  const { w, h } = gridLayout(area, items.length, landscape, isSeen);
  return (
    <ScrollView
      showsVerticalScrollIndicator={false}
      style={[styles.area, { top, bottom, left, right }]}
      contentContainerStyle={[styles.grid, { minHeight: area.height }]}
    >
      {items.map((item) => gliding(item, w, h))}
    </ScrollView>
  );
}

/**
 * Whose tile was pressed last, to make it big or small. It's drawn anew by that, and keeps the keyboard: the next press
 * of the same key would meet "Leave call".
 */
function useLastPinned(pinned: string | null) {
  const [last, setLast] = useState(pinned);
  if (pinned && pinned !== last) setLast(pinned);
  const before = useRef(pinned);
  useEffect(() => {
    if (last && before.current !== pinned) moveKeyboardTo(placeOfTile(last));
    before.current = pinned;
  }, [last, pinned]);
  return last;
}

const GAP_TO_STRIP = 10;

const styles = StyleSheet.create({
  area: { position: 'absolute' },
  pinned: { padding: INSET, gap: GAP_TO_STRIP },
  row: { flexDirection: 'row' },
  strip: { gap: GAP },
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    justifyContent: 'center',
    gap: GAP,
    padding: INSET,
  },
});
