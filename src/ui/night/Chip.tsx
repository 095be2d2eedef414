/*
 * Draws pill-shaped chips and a sideways scrolling row for them. A chip's colours follow from its
 * flags, and a handler makes it a button; without one it is plain, unpressable content.
 */
import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { chosenButton } from '@/platform/buttons';
import { Text } from '../controls';
import { Icon } from '../Icon';
import { N } from './palette';
import { useStrongEdge } from './useStrongEdge';

type Props = {
  label: string;
  on?: boolean;
  onPress?: () => void;
  /** Stands for a tag rather than a choice. */
  tag?: boolean;
  /** A press takes it away. */
  onRemove?: () => void;
  /** Offers to add something. */
  dashed?: boolean;
};

export function Chip({ label, on, onPress, tag, onRemove, dashed }: Props) {
  const edge = useStrongEdge();
  const ink = on ? N.amberInk : tag ? N.tag : undefined;
  // `on` wins over `tag`, and `tag` over the outlined look. So `dashed` changes the border only
  // when neither of them is set, though it mutes the text tone in any case.
  const look = [
    styles.chip,
    on
      ? { backgroundColor: N.amber }
      : tag
        ? { backgroundColor: N.card2 }
        : [styles.edged, dashed && styles.dashed, edge],
  ];
  const content = (
    <>
      <Text
        size={13}
        weight={on ? 'bold' : tag ? 'regular' : 'medium'}
        tone={dashed ? 'muted' : 'ink'}
        style={[styles.label, ink !== undefined && { color: ink }]}
      >
        {label}
      </Text>
      {onRemove && <Icon name="close" size={12} color={on ? N.amberInk : N.tag} strokeWidth={2.4} />}
    </>
  );
  // Removing wins: a chip with both handlers never calls `onPress`. The whole chip is the target,
  // not just its cross.
  const press = onRemove ?? onPress;
  if (!press) return <View style={look}>{content}</View>;
  // The slop adds 6 above and 6 below, so a chip of 34 can be hit over a height of 46.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={onRemove ? `Remove ${label}` : label}
      {...chosenButton(on)}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={press}
      style={({ pressed }) => [look, pressed && { opacity: 0.85 }]}
    >
      {content}
    </Pressable>
  );
}

/** Scrolls from edge to edge, `inset` being its parent's padding. */
export function ChipRow({ children, inset = 18 }: { children: ReactNode; inset?: number }) {
  // The negative margin cancels the parent's padding and the content padding restores it: with 18,
  // the row reaches the parent's edges while the first chip still starts 18 in. Handled taps let a
  // chip react at once while the keyboard is up.
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={{ marginHorizontal: -inset, flexGrow: 0 }}
      contentContainerStyle={{ paddingHorizontal: inset, gap: 8 }}
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  chip: {
    maxWidth: '100%',
    minHeight: 34,
    paddingHorizontal: 13,
    borderRadius: 17,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  label: { flexShrink: 1 },
  edged: { borderWidth: 1, borderColor: N.edge },
  dashed: { borderStyle: 'dashed', borderColor: N.edge2 },
});
