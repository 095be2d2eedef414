/*
 * Lays out one row of a chat: the day's label if the row has one, then an event's pill or the
 * message with its sender, its bubble and what stands beneath. The row says whether it is joined
 * to its neighbours, and that decides the spacing, the sender's name and the face. Who is reading
 * and what a touch does come from the surroundings. My own messages go to the right without a
 * face, those of others through `BesideFace` to the left.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { wholeName } from '@/core/format';
import { useStore } from '@/core/stores/store';
import { clockTime } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Opener, Text } from '@/ui/controls';
import { Rise } from '@/ui/Rise';
import { cardsOf } from './cardKinds';
import { cardsAt } from './cards';
import type { DisplayRow } from './displayRows';
import { EventPill } from './EventPill';
import { isLit, LanternTag } from './lantern';
import { MESSAGE_WIDTH, MessageBubble } from './MessageBubble';
import { fullName, useNamed } from './names';
import { Reactions } from './Reactions';
import { Receipt, SendState } from './SendState';
import { SwipeTime } from './SwipeTime';
import { type Surroundings, useSurroundings } from './surroundings';
import { useEver, Wash } from './Wash';

export type MessageRowProps = {
  row: DisplayRow;
  /** The row is the target of a jump. */
  highlight?: boolean;
};

/** A message of a direct chat or a group. It's drawn in `SurroundingsContext`. */
export const MessageRow = memo(function MessageRow({ row, highlight = false }: MessageRowProps) {
  // Under `memo`, a new `row` object is what brings changes to the screen; one that was changed in
  // place would be taken for the same and not drawn again.
  const { message, day, outgoing } = row;
  const { meId, onLongPress } = useSurroundings();
  const mine = message.senderId === meId;
  // Called before the return for events, so that the hooks stay the same at every render.
  const isWashed = useEver(row.mentionsMe || highlight);
  // An event has only its pill: no bubble, swipe, reactions or send state.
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
      <Rise
        conversationId={message.conversationId}
        body={message.body}
        sending={outgoing === 'sending'}
        mine={mine}
      >
        <SwipeTime
          id={message.id}
          time={clockTime(message.createdAt)}
          style={[
            row.joinedAbove ? styles.joinedAbove : styles.apartAbove,
            row.joinedBelow ? styles.joinedBelow : styles.apartBelow,
          ]}
          contentStyle={mine ? styles.mine : styles.theirs}
          behind={isWashed && <Wash mention={row.mentionsMe} highlight={highlight} />}
        >
          {mine ? <MessageBubble row={row} /> : <BesideFace row={row} />}
          {below(row, mine, onLongPress)}
        </SwipeTime>
      </Rise>
    </>
  );
});

/**
 * Marked as a header, so that a screen reader can step from day to day.
 */
export function DayLabel({ day }: { day: string }) {
  return (
    <Text tone="muted" weight="medium" size={12} accessibilityRole="header" style={styles.day}>
      {day}
    </Text>
  );
}

/** Everybody else's messages stand on the left, beside their photo. */
function BesideFace({ row }: { row: DisplayRow }) {
  // In a run of three from one person, the first has the name, the second only the empty place and
  // the third the face. A message on its own has both. In a direct chat the name is left out.
  const { isGroup } = useSurroundings();
  const { senderId } = row.message;
  return (
    <>
      {isGroup && !row.joinedAbove && <SenderName userId={senderId} />}
      <View style={styles.line}>
        {/* The others keep the photo's place free, so that all lines break alike. */}
        {row.joinedBelow ? <View style={styles.face} /> : <Face userId={senderId} />}
        <MessageBubble row={row} />
      </View>
    </>
  );
}

/** What stands under a message. Most have nothing there, so it isn't a component: a phone would feel each. */
function below(row: DisplayRow, mine: boolean, onLongPress: Surroundings['onLongPress']) {
  // As this is called like a plain function, it can't use hooks safely within the rules of React:
  // `onLongPress` is therefore handed in by the row, which has read it from the surroundings. The
  // order is cards, lantern tag, reactions, then send state and receipt. The tag waits until the
  // message is no longer outgoing.
  const { message, outgoing, receipt } = row;
  const side = mine ? styles.right : styles.left;
  return (
    <>
      {!message.deleted && cardsOf(message, 'under').length > 0 && (
        <View style={side}>
          {cardsAt('under', { message, mine, onLongPress: () => onLongPress(message) })}
        </View>
      )}
      {isLit(message) && !outgoing && <LanternTag fadeAt={message.lanternFadeAt} style={side} />}
      {message.reactions.length > 0 && (
        <Reactions message={message} style={mine ? styles.reactionsRight : styles.reactionsLeft} />
      )}
      {(outgoing || message.editedAt || receipt) && (
        <View style={side}>
          <SendState row={row} />
          {receipt && <Receipt text={receipt} />}
        </View>
      )}
    </>
  );
}

/**
 * A component of its own, so that only rows that show a name look one up here.
 */
function SenderName({ userId }: { userId: string }) {
  const name = useNamed((people) => fullName(people, userId));
  return (
    <Text tone="muted" weight="medium" size={13} numberOfLines={1} style={styles.name}>
      {name}
    </Text>
  );
}

/** Beside the last message of a run. */
function Face({ userId }: { userId: string }) {
  const { onAvatarPress } = useSurroundings();
  // Picks out just this person, so a change to somebody else in the store doesn't draw the face
  // again.
  const sender = useStore((s) => s.people[userId]);
  // Somebody unknown gets an empty box of the same width, and the bubble stays in line with the
  // others.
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
/**
 * Joined messages stand 1 + 1 = 2 apart, others 4 + 4 = 8.
 */
const JOINED = 1;

/** On a wide window longer lines would be hard to read. */
const ROW_MAX = 824;
/**
 * Both the size of the avatar and the width of the place kept free for it; if they differed, the
 * bubbles of a run wouldn't line up.
 */
const FACE = 28;
const GAP = 8;
/**
 * 28 + 8 = 36, where the bubbles of others begin. The name adds 14, the bubble's own side padding,
 * and so starts at 50, right above the text.
 */
const BESIDE_FACE = FACE + GAP;
/** Reactions reach up under their message. */
const TUCKED = -4;

/**
 * `mine` and `theirs` share padding and width limit; only the side differs. `TUCKED` is negative,
 * which draws the reactions over the bubble's lower edge.
 */
const styles = StyleSheet.create({
  day: {
    textAlign: 'center',
    textTransform: 'uppercase',
    letterSpacing: 0.6,
    marginTop: 16,
    marginBottom: 8,
    paddingHorizontal: 12,
  },
  apartAbove: { paddingTop: APART },
  apartBelow: { paddingBottom: APART },
  joinedAbove: { paddingTop: JOINED },
  joinedBelow: { paddingBottom: JOINED },
  theirs: { paddingHorizontal: 12, width: '100%', maxWidth: ROW_MAX },
  mine: {
    paddingHorizontal: 12,
    width: '100%',
    maxWidth: ROW_MAX,
    alignSelf: 'flex-end',
    alignItems: 'flex-end',
  },
  name: { marginLeft: BESIDE_FACE + 14, marginBottom: 3 },
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: GAP },
  face: { width: FACE },
  left: { alignItems: 'flex-start', marginLeft: BESIDE_FACE },
  right: { alignItems: 'flex-end', alignSelf: 'stretch' },
  reactionsLeft: { maxWidth: MESSAGE_WIDTH, marginTop: TUCKED, marginLeft: BESIDE_FACE + 10 },
  reactionsRight: {
    marginTop: TUCKED,
    maxWidth: MESSAGE_WIDTH,
    alignSelf: 'flex-end',
    marginRight: 10,
    justifyContent: 'flex-end',
  },
});
