/*
 * Draws the round of tappable places that a strip of constellations is made of: one for each entry
 * and one to add another. Both use the same square place, so they line up whatever size is asked
 * for. The look and the spoken label follow from the entry and from whether it is current; the
 * press goes back to the parent with the entry's id.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { chosenButton } from '@/platform/buttons';
import { Icon } from '@/ui/Icon';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { CountBadge } from '@/ui/night/CountBadge';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import type { StripEntry } from './strip';

type Props = {
  entry: StripEntry;
  /** It's the one on screen. */
  current: boolean;
  /**
   * Of the drawn icon only. The place around it that takes the press keeps its own size.
   */
  size: number;
  /** What a screen reader says after the name. */
  news?: string;
  /** The colour of the strip. */
  ground: string;
  onPick: (cid: string) => void;
};

/**
 * Mentions go before unread messages in the badge: 2 mentions and 9 unread show 2 in the mention
 * style, while 0 and 9 show 9 in the plain one. The current constellation has no badge, only the
 * ring.
 */
export function StripIcon({ entry, current, size, news = '', ground, onPick }: Props) {
  const { id, name, mentionCount, unreadCount } = entry;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${name}${current ? ', open now' : ''}${news}`}
      {...chosenButton(current)}
      onPress={() => {
        // The open one stays a button for screen readers, but pressing it neither dims it nor
        // calls onPick.
        if (!current) onPick(id);
      }}
      style={({ pressed }) => [styles.place, pressed && !current && styles.pressed]}
    >
      <ConstellationIcon c={entry} size={size} ring={current} />
      {!current && (
        <CountBadge
          count={mentionCount || unreadCount}
          mention={mentionCount > 0}
          ring={ground}
          style={styles.badge}
        />
      )}
    </Pressable>
  );
}

/** Last in every strip. */
export const AddButton = ({ size, onPress }: { size: number; onPress: () => void }) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel="Create or join a constellation"
    onPress={onPress}
    style={({ pressed }) => [styles.place, pressed && styles.pressed]}
  >
    <View
      style={[styles.add, useStrongEdge(), { width: size, height: size, borderRadius: Math.round(size / 3) }]}
    >
      <Icon name="plus" size={20} color={N.muted} />
    </View>
  </Pressable>
);

/**
 * An icon of 44 has 4 points free on each side of its 52 place. The badge hangs on the corner of
 * the place, not of the icon.
 */
const styles = StyleSheet.create({
  // Large enough for a finger, whatever the icon's size.
  place: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  badge: { position: 'absolute', top: -1, right: -1 },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: N.edge2,
  },
});
