import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import type { Message, Person } from '@/core/records';
import { clockTime } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Opener, Text } from '@/ui/controls';
import { Rise } from '@/ui/Rise';
import { useTheme } from '@/ui/theme';
import type { DisplayRow } from './displayRows';
import { EventPill } from './EventPill';
import { MessageBubble } from './MessageBubble';
import { fullName, type People } from './names';
import { Reactions } from './Reactions';
import { Receipt, SendState } from './SendState';
import { SwipeTime } from './SwipeTime';

/** What a row reports to its screen. A screen that doesn't offer one of these passes a function that does nothing. */
export type MessageRowHandlers = {
  onLongPress: (message: Message) => void;
  onReact: (message: Message, emoji: string) => void;
  onQuotePress: (messageId: string) => void;
  onRetry: (message: Message) => void;
  onAvatarPress?: (userId: string) => void;
  /** The photo's index in the message's `attachments`. */
  onOpenPhoto: (message: Message, index: number) => void;
};

export type MessageRowProps = MessageRowHandlers & {
  row: DisplayRow;
  meId: string;
  isGroup: boolean;
  people: People;
  /** Whose @username is marked in the text. */
  members: readonly Person[];
  memberIds: readonly string[];
  /** The row is the target of a jump. */
  highlight: boolean;
  /** I may write in this chat. */
  canAct: boolean;
};

/** A message of a direct chat or a group. Drawn again only when one of its props is another object. */
export const MessageRow = memo(function MessageRow(props: MessageRowProps) {
  const { row, meId, people } = props;
  const { message, day, outgoing } = row;
  if (message.event) {
    return (
      <View>
        {day && <DayLabel day={day} />}
        <EventPill event={message.event} message={message} meId={meId} people={people} />
      </View>
    );
  }
  return (
    <View>
      {day && <DayLabel day={day} />}
      <View
        style={{
          paddingTop: row.joinedAbove ? JOINED : APART,
          paddingBottom: row.joinedBelow ? JOINED : APART,
        }}
      >
        <Wash mention={row.mentionsMe} highlight={props.highlight} />
        <Rise
          conversationId={message.conversationId}
          body={message.body}
          sending={outgoing === 'sending'}
          mine={message.senderId === meId}
        >
          <SwipeTime time={clockTime(message.createdAt)}>
            <Sides {...props} />
          </SwipeTime>
        </Rise>
      </View>
    </View>
  );
});

export function DayLabel({ day }: { day: string }) {
  return (
    <Text tone="muted" weight="medium" size={12} accessibilityRole="header" style={styles.day}>
      {day}
    </Text>
  );
}

/** The colour behind a whole row that mentions me or, for a moment, was jumped to. */
function Wash({ mention, highlight }: { mention: boolean; highlight: boolean }) {
  const { c } = useTheme();
  return (
    <>
      {mention && (
        <View
          pointerEvents="none"
          style={[styles.wash, styles.mention, { backgroundColor: c.mentionWash, borderLeftColor: c.accent }]}
        />
      )}
      {highlight && (
        <Animated.View
          pointerEvents="none"
          entering={FadeIn.duration(160)}
          exiting={FadeOut.duration(500)}
          style={[styles.wash, { backgroundColor: c.accentSoft }]}
        />
      )}
    </>
  );
}

/** My messages stand on the right, everybody else's on the left beside their photo. */
function Sides(props: MessageRowProps) {
  const { row, meId, isGroup, people } = props;
  const { message, receipt } = row;
  const mine = message.senderId === meId;
  const side = mine ? styles.right : styles.left;
  return (
    <View style={styles.sides}>
      {isGroup && !mine && !row.joinedAbove && (
        <Text tone="muted" weight="medium" size={13} numberOfLines={1} style={styles.name}>
          {fullName(people, message.senderId)}
        </Text>
      )}
      <View style={[styles.line, mine && styles.lineRight]}>
        {!mine && <Face {...props} />}
        <View style={styles.message}>
          <MessageBubble {...props} />
        </View>
      </View>
      <Reactions
        message={message}
        meId={meId}
        people={people}
        onReact={props.onReact}
        style={mine ? styles.reactionsRight : styles.reactionsLeft}
      />
      <View style={side}>
        <SendState row={row} onRetry={props.onRetry} />
        {receipt && <Receipt text={receipt} />}
      </View>
    </View>
  );
}

/** Beside the last message of a run. The others keep its place free, so that the bubbles stand in line. */
function Face({ row, people, onAvatarPress }: MessageRowProps) {
  const sender = people[row.message.senderId];
  if (row.joinedBelow || !sender) return <View style={styles.face} />;
  return (
    <Opener
      label={`${sender.displayName}'s profile`}
      hitSlop={8}
      onPress={onAvatarPress && (() => onAvatarPress(sender.id))}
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

const styles = StyleSheet.create({
  day: {
    textAlign: 'center',
    textTransform: 'uppercase',
    letterSpacing: 0.6,
    marginTop: 16,
    marginBottom: 8,
    paddingHorizontal: 12,
  },
  wash: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  mention: { borderLeftWidth: 3 },
  sides: { paddingHorizontal: 12 },
  // On the sender's side, also when the name is written from right to left.
  name: { textAlign: 'left', marginLeft: BESIDE_FACE + 14, marginBottom: 3 },
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: GAP },
  lineRight: { justifyContent: 'flex-end' },
  face: { width: FACE },
  message: { maxWidth: MESSAGE_WIDTH, flexShrink: 1 },
  left: { alignItems: 'flex-start', marginLeft: BESIDE_FACE },
  right: { alignItems: 'flex-end' },
  reactionsLeft: { maxWidth: MESSAGE_WIDTH, marginLeft: BESIDE_FACE + 10 },
  reactionsRight: {
    maxWidth: MESSAGE_WIDTH,
    alignSelf: 'flex-end',
    marginRight: 10,
    justifyContent: 'flex-end',
  },
});
