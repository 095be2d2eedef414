import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { wholeName } from '@/core/format';
import { useStore } from '@/core/stores/store';
import { clockTime } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Opener, Text } from '@/ui/controls';
import { Rise } from '@/ui/Rise';
import { Cards, cardsOf } from './cards';
import type { DisplayRow } from './displayRows';
import { EventPill } from './EventPill';
import { isLit, LanternTag } from './lantern';
import { MessageBubble } from './MessageBubble';
import { fullName, useNamed } from './names';
import { Reactions } from './Reactions';
import { Receipt, SendState } from './SendState';
import { SwipeTime } from './SwipeTime';
import { useSurroundings } from './surroundings';
import { Wash } from './Wash';

export type MessageRowProps = {
  row: DisplayRow;
  /** The row is the target of a jump. */
  highlight?: boolean;
};

/** A message of a direct chat or a group. It's drawn in `SurroundingsContext`. */
export const MessageRow = memo(function MessageRow({ row, highlight = false }: MessageRowProps) {
  const { message, day, outgoing } = row;
  const { meId } = useSurroundings();
  if (message.event) {
    return (
      <>
        {day && <DayLabel day={day} />}
        <EventPill event={message.event} message={message} />
      </>
    );
  }
  return (
    <>
      {day && <DayLabel day={day} />}
      <View
        style={{
          paddingTop: row.joinedAbove ? JOINED : APART,
          paddingBottom: row.joinedBelow ? JOINED : APART,
        }}
      >
        <Wash mention={row.mentionsMe} highlight={highlight} />
        <Rise
          conversationId={message.conversationId}
          body={message.body}
          sending={outgoing === 'sending'}
          mine={message.senderId === meId}
        >
          <SwipeTime id={message.id} time={clockTime(message.createdAt)}>
            <Sides row={row} mine={message.senderId === meId} />
          </SwipeTime>
        </Rise>
      </View>
    </>
  );
});

export function DayLabel({ day }: { day: string }) {
  return (
    <Text tone="muted" weight="medium" size={12} accessibilityRole="header" style={styles.day}>
      {day}
    </Text>
  );
}

/** My messages stand on the right, everybody else's on the left beside their photo. */
function Sides({ row, mine }: { row: DisplayRow; mine: boolean }) {
  const { isGroup, onLongPress } = useSurroundings();
  const { message, receipt } = row;
  return (
    <View style={styles.sides}>
      {isGroup && !mine && !row.joinedAbove && <SenderName userId={message.senderId} />}
      <View style={[styles.line, mine && styles.lineRight]}>
        {!mine && (row.joinedBelow ? <View style={styles.face} /> : <Face userId={message.senderId} />)}
        <View style={styles.message}>
          <MessageBubble row={row} />
        </View>
      </View>
      {!message.deleted && cardsOf(message, 'under').length > 0 && (
        <View style={mine ? styles.right : styles.left}>
          <Cards place="under" message={message} mine={mine} onLongPress={() => onLongPress(message)} />
        </View>
      )}
      {isLit(message) && !row.outgoing && (
        <LanternTag fadeAt={message.lanternFadeAt} style={mine ? styles.right : styles.left} />
      )}
      <Reactions message={message} style={mine ? styles.reactionsRight : styles.reactionsLeft} />
      {(row.outgoing || message.editedAt || receipt) && (
        <View style={mine ? styles.right : styles.left}>
          <SendState row={row} />
          {receipt && <Receipt text={receipt} />}
        </View>
      )}
    </View>
  );
}

function SenderName({ userId }: { userId: string }) {
  const name = useNamed((people) => fullName(people, userId));
  return (
    <Text tone="muted" weight="medium" size={13} numberOfLines={1} style={styles.name}>
      {name}
    </Text>
  );
}

/** Beside the last message of a run. The others keep its place free, so that the bubbles stand in line. */
function Face({ userId }: { userId: string }) {
  const { onAvatarPress } = useSurroundings();
  const sender = useStore((s) => s.people[userId]);
  if (!sender) return <View style={styles.face} />;
  return (
    <Opener
      label={`${wholeName(sender)}'s profile`}
      hitSlop={8}
      onPress={onAvatarPress && (() => onAvatarPress(userId))}
      style={styles.face}
    >
      <Avatar user={sender} size={FACE} />
    </Opener>
  );
}

/** Half of the space between two messages: each row brings its own, so that a wash reaches as far below as above. */
const APART = 4;
const JOINED = 1;

/** Of the row. */
const MESSAGE_WIDTH = '80%';
const FACE = 28;
const GAP = 8;
const BESIDE_FACE = FACE + GAP;
/** Reactions reach up under their message. */
const TUCKED = -4;

const styles = StyleSheet.create({
  day: {
    textAlign: 'center',
    textTransform: 'uppercase',
    letterSpacing: 0.6,
    marginTop: 16,
    marginBottom: 8,
    paddingHorizontal: 12,
  },
  sides: { paddingHorizontal: 12 },
  // On the sender's side, also when the name is written from right to left.
  name: { textAlign: 'left', marginLeft: BESIDE_FACE + 14, marginBottom: 3 },
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: GAP },
  lineRight: { justifyContent: 'flex-end' },
  face: { width: FACE },
  message: { maxWidth: MESSAGE_WIDTH, flexShrink: 1 },
  left: { alignItems: 'flex-start', marginLeft: BESIDE_FACE },
  right: { alignItems: 'flex-end' },
  reactionsLeft: { maxWidth: MESSAGE_WIDTH, marginTop: TUCKED, marginLeft: BESIDE_FACE + 10 },
  reactionsRight: {
    marginTop: TUCKED,
    maxWidth: MESSAGE_WIDTH,
    alignSelf: 'flex-end',
    marginRight: 10,
    justifyContent: 'flex-end',
  },
});
