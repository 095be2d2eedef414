/*
 * Draws one chat as a pressable row with its picture, title, time, second line and badges. The
 * chat comes in as a prop, while presence, typing, calls and unsent messages are picked from
 * stores for this chat alone. The second line has room for one thing, in a fixed order: a running
 * call, who is typing, a message that wasn't sent, then the preview. The label for screen readers
 * repeats that order, so the two have to be changed together.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { CallPill } from '@/calls/CallPill';
import { joinCallIn } from '@/calls/engine/enter';
import { useChatNow } from '@/conversation/useChatNow';
import { listTime } from '@/core/format';
import type { Conversation } from '@/core/records';
import { useSession } from '@/core/session';
import { callLine, makeNameOf, previewOf, typingLine, unsentLine } from '@/core/stores/chatList';
import { useOutbox } from '@/core/stores/outbox';
import { useStore } from '@/core/stores/store';
import { dontLoadAhead, loadAhead } from '@/core/stores/useLatestMessages';
import { useWorkedOut } from '@/core/stores/useWorkedOut';
import { chosenButton, onRightClick } from '@/platform/buttons';
import { chatTitle, isMuted, onMobile } from '@/rules';
import { ChatAvatar } from '@/ui/avatars';
import { Badge, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useWide } from '@/ui/layout';
import { MOVES, moveNamed, useRowMove } from '@/ui/reorder/rowMoves';
import { useTheme } from '@/ui/theme';
import { BirthdayMark, GlowMark, useMarks } from '../strip/marks';
import { HopFace } from './HopFace';
import { RowGlow, RowTypingDots } from './rowMotion';

/**
 * HopFace gets this as its height and half of it, 27, as its radius, so that the ring it draws
 * fits around the picture.
 */
const FACE = 54;
const noName = () => '';

/**
 * The handler below tells this action from the moves by its name, so any other name is taken for a
 * move.
 */
const MENU = { name: 'longpress', label: 'More options' };

/** Where rows can be dragged, a held one is the list's. Without any answer, letting go would open the chat. */
const leaveToList = () => {};

type Props = {
  chat: Conversation;
  /** Stands in the second line while nothing was written yet. */
  subtitle?: string;
  /**
   * Is handed the chat, so that one function can serve all rows of a list. A function made anew
   * with each drawing of the list would defeat the memo.
   */
  onPress: (chat: Conversation) => void;
  /** Also by right click, menu key and screen reader. */
  onLongPress: (chat: Conversation) => void;
  /** Each new number but 0 lights the row up once. */
  glowKey?: number;
};

/**
 * One chat of a list. It reads by itself who is typing, calling or there, so that a list isn't drawn again for them;
 * and it's memoised, because a changed chat gives its list new data.
 */
export const ChatRow = memo(function ChatRow({ chat, subtitle, onPress, onLongPress, glowKey = 0 }: Props) {
  const { c } = useTheme();
  const wide = useWide();
  // The selector gives a boolean, so going from one chat to another redraws just the two rows
  // whose answer changes. The width is joined on afterwards: in a narrow layout no row is marked.
  const selected = useStore((s) => s.viewing === chat.id) && wide;
  const presence = useStore((s) => s.presence[chat.partner?.id ?? '']);
  const typing = useStore((s) => s.typing[chat.id]);
  const call = useStore((s) => s.calls[chat.id]);
  const meId = useSession((s) => s.user?.id ?? '');
  // One moment serves the mute, the typing line and the time, so they can't contradict each other
  // within a drawing.
  const now = useChatNow(chat.id);
  const { glow, hasBirthday } = useMarks(chat);

  const title = chatTitle(chat);
  const muted = isMuted(chat, now);
  // Sets the title and time in bold. A muted chat with 3 unread messages keeps its badge but stays
  // in plain type.
  const loud = chat.unreadCount > 0 && !muted;
  // Decides only whether the mention badge shows. That badge is given a count of 1 even when there
  // are 4 mentions.
  const mentions = chat.mentionCount ?? 0;
  const running = callLine(call, meId);
  const typingText = useWorkedOut('people', (people) => typingLine(chat, typing, makeNameOf(people), now));
  const previewText = useWorkedOut('people', (people) => previewOf(chat, meId, makeNameOf(people)).text);
  const unsent = useOutbox(({ items }) => unsentLine(chat, items));
  // A second pass just for the two icons. It needs no names, because its text isn't used; the text
  // with names comes from the pass above.
  const { missed, photo } = previewOf(chat, meId, noName);
  const last = chat.lastMessage;
  // A subtitle gives way as soon as there is a last message. Without a subtitle, the preview fills
  // the line in either case.
  const text = last ? previewText : (subtitle ?? previewText);
  // Only for my own last message in a direct chat. Reading at the very moment it was sent counts
  // as seen. Without a last message the sender is undefined, which never equals the string meId,
  // so last is there by the time createdAt is read.
  const seen =
    chat.kind === 'dm' &&
    last?.senderId === meId &&
    chat.partnerReadAt !== null &&
    chat.partnerReadAt >= last.createdAt;

  // Says in words what the row shows by icons, weight and colour. Parts that are false or empty
  // drop out when it's joined, so a muted group with 3 unread messages reads as its title,
  // "group", "muted", "3 unread" and the second line.
  const label = [
    title,
    chat.kind === 'group' ? 'group' : presence?.status === 'online' && 'online',
    muted && 'muted',
    chat.unreadCount > 0 && `${chat.unreadCount} unread`,
    mentions > 0 && 'mentions you',
    running?.text || typingText || unsent || text,
  ];
  // Shared by the long press, the right click and the screen reader's action, which all have to
  // open the same menu.
  const openMenu = () => onLongPress(chat);
  // Where this is set, the moves join the screen reader's actions and a long press is left to the
  // list. The right click and the menu action still open the menu.
  const move = useRowMove();

  // A press begins to load the chat's messages before it's opened, and a cancelled touch, as when
  // the list starts to scroll, calls that off. The selected colour lies on the outer view, so that
  // it also reaches behind the Join button.
  return (
    <View style={[styles.whole, wide && styles.inset, selected && { backgroundColor: c.accentSoft }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={label.filter(Boolean).join(', ')}
        accessibilityHint="Long press for more options"
        accessibilityActions={move ? [MENU, ...MOVES] : [MENU]}
        onAccessibilityAction={({ nativeEvent: { actionName } }) => {
          // Without a move function, an action other than the menu's does nothing.
          if (actionName === MENU.name) openMenu();
          else move?.(moveNamed(actionName));
        }}
        {...chosenButton(selected || undefined)}
        android_ripple={{ color: c.line }}
        delayLongPress={350}
        onPressIn={() => loadAhead(chat.id)}
        onTouchCancel={dontLoadAhead}
        onPress={() => onPress(chat)}
        onLongPress={move ? leaveToList : openMenu}
        {...onRightClick(openMenu)}
        style={({ pressed }) => [
          styles.row,
          wide && styles.rowInset,
          pressed && !selected && { backgroundColor: c.surface },
        ]}
      >
        <RowGlow glowKey={glowKey} />
        <HopFace chatId={chat.id} kind={chat.pinnedAt ? 'full' : 'soft'} height={FACE} radius={FACE / 2}>
          <ChatAvatar
            chat={chat}
            size={FACE}
            status={presence?.status}
            mobile={onMobile(presence)}
            ring={selected ? c.accentSoft : undefined}
          />
        </HopFace>
        <View style={styles.lines}>
          <View style={styles.line}>
            <Text numberOfLines={1} weight={loud ? 'bold' : 'medium'} style={styles.title}>
              {title}
            </Text>
            {glow && <GlowMark glow={glow} />}
            {hasBirthday && <BirthdayMark />}
            <View style={styles.gap} />
            {muted && <Icon name="bellOff" size={14} color={c.faint} />}
            <Text
              numberOfLines={1}
              size={13}
              weight={loud ? 'bold' : 'regular'}
              tone={loud ? 'accent' : 'muted'}
              style={styles.time}
            >
              {last ? listTime(last.createdAt, now) : ''}
            </Text>
          </View>
          <View style={[styles.line, styles.second]}>
            {running ? (
              <>
                <Icon name="phone" size={15} color={c.onlineText} />
                <Text numberOfLines={1} size={15} weight="bold" tone="online" style={styles.text}>
                  {running.text}
                </Text>
              </>
            ) : typingText ? (
              <>
                <RowTypingDots />
                <Text numberOfLines={1} size={15} weight="medium" tone="accent" style={styles.text}>
                  {typingText}
                </Text>
              </>
            ) : unsent ? (
              <Text numberOfLines={1} size={15} weight="medium" tone="danger" style={styles.text}>
                {unsent}
              </Text>
            ) : (
              <>
                {missed && <Icon name="phone" size={15} color={c.dnd} />}
                {photo && <Icon name="photo" size={15} color={c.muted} />}
                {seen && <Icon name="checkDouble" size={16} color={c.accentText} strokeWidth={2.2} />}
                <Text
                  numberOfLines={1}
                  size={15}
                  weight={loud ? 'medium' : 'regular'}
                  tone={loud ? 'ink' : 'muted'}
                  style={[styles.text, missed && { color: c.dnd }]}
                >
                  {text}
                </Text>
              </>
            )}
            {mentions > 0 && <Badge mention count={1} />}
            <Badge count={chat.unreadCount} muted={muted} />
          </View>
        </View>
      </Pressable>
      {/* Beside the row, because a button can't lie in another. */}
      {running && !running.joined && (
        <View style={styles.join}>
          <CallPill
            small
            label={`Join the call in ${title}`}
            text="Join"
            onPress={() => joinCallIn(chat.id, false)}
          />
        </View>
      )}
    </View>
  );
});

/**
 * The title may shrink and the empty gap takes what is left over. So a short title keeps its marks
 * right beside it with the time at the far edge, and a long one is cut off before the time is.
 */
const styles = StyleSheet.create({
  whole: { flexDirection: 'row', alignItems: 'center' },
  row: {
    flex: 1,
    minHeight: 72,
    paddingHorizontal: 16,
    paddingVertical: 9,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  inset: { marginHorizontal: 8, borderRadius: 14 },
  rowInset: { paddingHorizontal: 10, borderRadius: 14 },
  lines: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1 },
  gap: { flex: 1 },
  time: { flexShrink: 0 },
  second: { minHeight: 22 },
  text: { flex: 1 },
  join: { marginRight: 16 },
});
