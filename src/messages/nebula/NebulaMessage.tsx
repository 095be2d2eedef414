/*
 * Lays out one row of a nebula or thread: the line of a new day, then either an event or a sent
 * message. Sent puts the face, or an empty space of its width, beside a column with header, quote,
 * content, reactions and sending state. HeldMessage wraps the row and hands its long press handler
 * down, so that the parts within can pass a hold on. Names, faces and role looks are read from
 * stores by the sender's id, while the surroundings decide on compact sizes and on whether a face
 * can be pressed.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { RoleLook } from '@/core/roles';
import { useStore } from '@/core/stores/store';
import { clockTime } from '@/rules';
import { Text } from '@/ui/controls';
import { Face } from '@/ui/night/Face';
import { N } from '@/ui/night/palette';
import type { DisplayRow } from '../displayRows';
import { HeldMessage } from '../HeldMessage';
import { fullName, useNamed } from '../names';
import { Reactions } from '../Reactions';
import { ReplyQuote } from '../ReplyQuote';
import { SendState } from '../SendState';
import { useSurroundings } from '../surroundings';
import { Wash } from '../Wash';
import { AnswerMark, AnswerPanel } from './Answer';
import { DayLine } from './DayLine';
import { JoinLine } from './JoinLine';
import { MilestoneCard } from './MilestoneCard';
import { NebulaContent } from './NebulaContent';
import { useRoleLook } from './useRoleLook';

type Props = {
  row: DisplayRow;
  /** The row is the target of a jump. */
  highlight?: boolean;
  /** It answers what its trail or signal asks. */
  answer?: boolean;
};

/** A message of a nebula or a thread, flat beside its sender's face. It's drawn in `SurroundingsContext`. */
export const NebulaMessage = memo(function NebulaMessage({ row, highlight = false, answer = false }: Props) {
  const { message, day } = row;
  // The three branches exclude each other by the event. An event of another type draws nothing
  // except the day line, if its row has one.
  return (
    <>
      {day && <DayLine day={day} />}
      {message.event?.type === 'cxJoined' && <JoinLine message={message} />}
      {message.event?.type === 'cxMilestone' && <MilestoneCard message={message} />}
      {!message.event && <Sent row={row} highlight={highlight} answer={answer} />}
    </>
  );
});

/**
 * Required, because NebulaMessage has already put false in place of a missing highlight or answer.
 */
function Sent({ row, highlight, answer }: Required<Props>) {
  const { message, joinedAbove, outgoing, slow } = row;
  const { senderId, replyTo, deleted, editedAt, createdAt } = message;
  const { constellationId, compact = false } = useSurroundings();
  const name = useNamed((people) => fullName(people, senderId));
  // Null while the details of the constellation aren't in the store; the name then keeps its plain
  // colour and gets no badge.
  const role = useRoleLook(constellationId, senderId);
  const size = compact ? 32 : 36;
  // A row joined to the one above gets no gap. With 8 above and 4 below, what lies behind starts
  // at 4 and so shows 4 above the words; in compact rows it starts at 2. For a joined row, 0 - 4
  // is raised to 0, which keeps it from reaching into the row above.
  const above = joinedAbove ? 0 : compact ? 6 : 8;
  // What lies behind a message reaches as far above its words as below them.
  const behind = { top: Math.max(0, above - BELOW) };
  // The spoken sender is put together from what is known, as in "The answer. Theo Marchetti, Night
  // owls". A joined row still names its sender there, though it shows neither face nor header. The
  // row fades only while sending has become slow, and a deleted message loses its quote.
  return (
    <HeldMessage
      row={row}
      sender={`${answer ? 'The answer. ' : ''}${role?.name ? `${name}, ${role.name}` : name}`}
      hint="Hold for reactions and more"
      style={[styles.row, { paddingTop: above }, outgoing === 'sending' && slow && styles.slow]}
    >
      {(onLongPress) => (
        <>
          {answer ? (
            <AnswerPanel style={behind} />
          ) : (
            <Wash mention={row.mentionsMe} highlight={highlight} style={[styles.wash, behind]} />
          )}
          {joinedAbove ? (
            <View style={{ width: size }} />
          ) : (
            <Sender userId={senderId} name={name} size={size} />
          )}
          <View style={styles.column}>
            {answer && <AnswerMark />}
            {!joinedAbove && <Header name={name} role={role} createdAt={createdAt} />}
            {replyTo && !deleted && (
              <ReplyQuote short quoted={replyTo} mine={false} onLongPress={onLongPress} />
            )}
            <NebulaContent message={message} onLongPress={onLongPress} />
            {message.reactions.length > 0 && <Reactions message={message} style={styles.reactions} />}
            {(outgoing || editedAt) && <SendState row={row} />}
          </View>
        </>
      )}
    </HeldMessage>
  );
}

type HeaderProps = { name: string; role: RoleLook | null; createdAt: string };

/**
 * The role's colour goes on the name even if the role has no name to show as a badge. In a narrow
 * row only the name shrinks: the badge stops at 120 and the time keeps its width.
 */
const Header = ({ name, role, createdAt }: HeaderProps) => (
  <View style={styles.header}>
    <Text size={15} weight="bold" numberOfLines={1} style={[styles.name, role && { color: role.color }]}>
      {name}
    </Text>
    {role?.name && (
      <View style={[styles.badge, { backgroundColor: role.badgeBg }]}>
        <Text size={10} weight="bold" numberOfLines={1} style={{ color: role.color }}>
          {role.name}
        </Text>
      </View>
    )}
    <Text size={11} numberOfLines={1} tone="faint" style={styles.time}>
      {clockTime(createdAt)}
    </Text>
  </View>
);

function Sender({ userId, name, size }: { userId: string; name: string; size: number }) {
  // Without a handler for avatars the face is still drawn, but its button is disabled.
  const { meId, onAvatarPress } = useSurroundings();
  // Selects one person, so changes to other people don't redraw this face. An unknown sender gets
  // a blank disc of the same size, which keeps the column in place until the person arrives in the
  // store.
  const sender = useStore((s) => s.people[userId]);
  const face = sender ? (
    <Face user={sender} size={size} me={userId === meId} />
  ) : (
    <View style={[styles.nobody, { width: size, height: size, borderRadius: size / 2 }]} />
  );
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${name}'s profile`}
      disabled={!onAvatarPress}
      hitSlop={6}
      onPress={() => onAvatarPress?.(userId)}
      style={({ pressed }) => [styles.face, pressed && styles.pressed]}
    >
      {face}
    </Pressable>
  );
}

/**
 * The space under a row's words. Sent reads it to balance the ground behind a message, and the
 * styles below use it as soon as the module loads, so it has to stand before them.
 */
const BELOW = 4;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 16, paddingBottom: BELOW, borderRadius: 10 },
  slow: { opacity: 0.6 },
  wash: { left: 8, right: 8, borderRadius: 10 },
  face: { alignSelf: 'flex-start', marginTop: 2 },
  nobody: { backgroundColor: N.raised },
  pressed: { opacity: 0.7 },
  column: { flex: 1, minWidth: 0, alignItems: 'flex-start' },
  header: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 6, marginBottom: 1 },
  name: { flexShrink: 1 },
  badge: { maxWidth: 120, flexShrink: 0, borderRadius: 6, paddingHorizontal: 6, paddingVertical: 1 },
  time: { flexShrink: 0 },
  reactions: { marginTop: 4 },
});
