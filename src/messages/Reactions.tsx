import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Message, Reaction } from '@/core/records';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import type { People } from './names';

type Props = {
  message: Message;
  meId: string;
  people: People;
  onReact: (message: Message, emoji: string) => void;
  style: StyleProp<ViewStyle>;
};

export function Reactions({ message, meId, people, onReact, style }: Props) {
  const { c } = useTheme();
  if (message.reactions.length === 0) return null;
  return (
    <View style={[styles.row, style]}>
      {message.reactions.map((reaction) => {
        const mine = reaction.userIds.includes(meId);
        return (
          <Pressable
            key={reaction.emoji}
            accessibilityRole="button"
            accessibilityLabel={reactionLabel(reaction, meId, people)}
            hitSlop={{ top: 4, bottom: 10 }}
            onPress={() => onReact(message, reaction.emoji)}
            style={({ pressed }) => [
              styles.chip,
              mine
                ? { backgroundColor: c.chipMine, borderColor: c.accent }
                : { backgroundColor: c.chip, borderColor: c.line },
              pressed && styles.pressed,
            ]}
          >
            <Text weight="bold" size={13}>
              {`${reaction.emoji} ${reaction.userIds.length}`}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

export function reactionLabel({ emoji, userIds }: Reaction, meId: string, people: People) {
  const names = userIds.map((id) => (id === meId ? 'you' : (people[id]?.displayName ?? 'someone')));
  const tap = userIds.includes(meId) ? 'remove' : 'add';
  return `${emoji} ${userIds.length}, from ${names.join(', ')}. Tap to ${tap} yours`;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 4, marginTop: -4, marginBottom: 2 },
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
