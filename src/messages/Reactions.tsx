/*
 * Draws a message's reactions as a wrapping row of chips, each with its emoji and count. A tap
 * reports the message and the emoji through `onReact` and changes nothing here: the chip looks
 * different only once the message comes back with other `userIds`. A long press goes to the same
 * handler as one on the message.
 */
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Message, Reaction } from '@/core/records';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useTheme } from '@/ui/theme';
import { LONG_PRESS_MS } from './longPress';
import { fullName, type People, useNamed } from './names';
import { useSurroundings } from './surroundings';

type Props = { message: Message; style: StyleProp<ViewStyle> };

export function Reactions({ message, style }: Props) {
  // The emoji is the key, so it may occur only once among a message's reactions.
  return (
    <View style={[styles.row, style]}>
      {message.reactions.map((reaction) => (
        <Chip key={reaction.emoji} message={message} reaction={reaction} />
      ))}
    </View>
  );
}

function Chip({ message, reaction }: { message: Message; reaction: Reaction }) {
  const { c } = useTheme();
  const { meId, canAct, constellationId, onReact, onLongPress } = useSurroundings();
  // With a `constellationId` a chip also needs `canAct`; elsewhere `onReact` is enough. A disabled
  // chip takes neither a tap nor a long press.
  const isFlat = constellationId !== undefined;
  const { emoji, userIds } = reaction;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={useNamed((people) => reactionLabel(reaction, meId, people))}
      disabled={!onReact || (isFlat && !canAct)}
      hitSlop={isFlat ? { top: 8, bottom: 8 } : { top: 4, bottom: 10 }}
      onPress={() => onReact?.(message, emoji)}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={() => onLongPress(message)}
      style={({ pressed }) => [
        styles.chip,
        userIds.includes(meId)
          ? { backgroundColor: c.chipMine, borderColor: c.accent }
          : { backgroundColor: c.chip, borderColor: isFlat ? N.edge2 : c.line },
        pressed && styles.pressed,
      ]}
    >
      <Text weight="bold" size={13}>
        {`${emoji} ${userIds.length}`}
      </Text>
    </Pressable>
  );
}

/**
 * For 👍 from maya, theo and an unknown x, read by maya: "👍 3, from you, Theo Marchetti, someone.
 * Tap to remove yours".
 */
function reactionLabel({ emoji, userIds }: Reaction, meId: string, people: People) {
  const names = userIds.map((id) => (id === meId ? 'you' : people[id] ? fullName(people, id) : 'someone'));
  const tap = userIds.includes(meId) ? 'remove' : 'add';
  return `${emoji} ${userIds.length}, from ${names.join(', ')}. Tap to ${tap} yours`;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 4, marginBottom: 2 },
  chip: {
    minHeight: 26,
    paddingHorizontal: 8,
    borderRadius: 13,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.7 },
});
