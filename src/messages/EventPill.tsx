/*
 * Draws a chat event as a small centred pill with its text and time, plus an icon if it was a
 * call. The wording comes from `eventText`, which is given the sender, the reader and a way to
 * name people. A screen reader gets the whole pill as one label.
 */
import { StyleSheet, View } from 'react-native';
import type { EventLine, Message } from '@/core/records';
import { clockTime, eventText } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { shortName, useNamed } from './names';
import { useSurroundings } from './surroundings';

type Props = { event: EventLine; message: Message };

/** Something that happened in the chat, in one line. */
export function EventPill({ event, message }: Props) {
  const { c } = useTheme();
  const { meId } = useSurroundings();
  const { senderId, createdAt } = message;
  const line = useNamed((people) => eventText(event, senderId, meId, (id) => shortName(people, id, meId)));
  // An event without words has no pill. The hooks stand above this line because they must run on
  // every render.
  if (!line) return null;
  const isCall = event.type === 'call';
  // A call is missed only for those who didn't start it; the caller sees the same event in the
  // ordinary colours.
  const missed = isCall && event.status === 'missed' && senderId !== meId;
  // On screen its spaces become non-breaking, so a time such as "3:05 PM" isn't torn apart when
  // the line wraps. The label keeps it as it is.
  const time = clockTime(createdAt);
  return (
    <View
      accessible
      accessibilityLabel={`${line}, ${time}`}
      style={[styles.pill, { backgroundColor: c.surface }]}
    >
      {isCall && (
        <Icon name={event.video ? 'video' : 'phone'} size={14} color={missed ? c.dnd : c.onlineText} />
      )}
      <Text size={13} style={[styles.line, { color: missed ? c.dnd : c.ink2 }]}>
        {`${line}\u00A0·\u00A0${time.replaceAll(' ', '\u00A0')}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: 6,
    maxWidth: '88%',
    marginVertical: 4,
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: 16,
  },
  line: { flexShrink: 1, textAlign: 'center' },
});
