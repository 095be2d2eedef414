/*
 * Draws one row of the chat list: face, title, time, and the last words or the unsent ones. It
 * takes the chat and the time from its parent and reads the rest, such as presence, names and the
 * outbox, from the stores itself. That way a row follows those changes even while its memo holds
 * back renders from above.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { listTime } from '@/core/format';
import type { Conversation } from '@/core/records';
import { isMutedNow } from '@/core/serverTime';
import { useSession } from '@/core/session';
import { makeNameOf, previewOf, unsentLine } from '@/core/stores/chatList';
import { useOutbox } from '@/core/stores/outbox';
import { useStore } from '@/core/stores/store';
import { useWorkedOut } from '@/core/stores/useWorkedOut';
import { chatTitle } from '@/rules';
import { ChatAvatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { isLoud } from './dockChats';

/**
 * `now` is handed in so that one clock serves the whole list. `onPress` takes the id, which lets
 * every row share the same function; a fresh one per render would make the memo useless.
 */
type Props = { chat: Conversation; now: number; onPress: (chatId: string) => void };

/** One of all chats. */
export const ChatLine = memo(function ChatLine({ chat, now, onPress }: Props) {
  const { c } = useTheme();
  const meId = useSession((s) => s.user?.id ?? '');
  // A group has no partner to look up; the `?.` then yields undefined and the face goes without a
  // status.
  const status = useStore((s) => s.presence[chat.partner?.id ?? '']?.status);
  const preview = useWorkedOut('people', (people) => previewOf(chat, meId, makeNameOf(people)).text);
  // Words that were not sent take the place of the preview, both on the row and in the spoken
  // label, and are shown in the danger tone. When there are none, the preview returns.
  const unsent = useOutbox(({ items }) => unsentLine(chat, items));
  const title = chatTitle(chat);
  // Worked out on each draw and not kept; a change of `now` brings a new draw even if the chat
  // itself is unchanged.
  const muted = isMutedNow(chat);
  const loud = isLoud(chat);
  // A muted row is drawn at half opacity. `needsOffscreenAlphaCompositing` blends it as one
  // picture, since otherwise overlapping parts of the face would show through each other.
  return (
    <Pressable
      needsOffscreenAlphaCompositing
      accessibilityRole="button"
      accessibilityLabel={`${title}${loud ? `, ${chat.unreadCount} unread` : ''}${muted ? ', muted' : ''}. ${unsent || preview}`}
      onPress={() => onPress(chat.id)}
      style={({ pressed }) => [styles.row, muted && styles.muted, pressed && { backgroundColor: c.surface }]}
    >
      <ChatAvatar chat={chat} size={48} status={status} />
      <View style={styles.lines}>
        <View style={styles.line}>
          {chat.pinnedAt && <Icon name="pin" size={13} color={c.faint} />}
          <Text weight="bold" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          {muted && <Icon name="bellOff" size={13} color={c.faint} />}
          <View style={styles.gap} />
          <Text
            size={13}
            weight={loud ? 'bold' : 'regular'}
            tone={loud ? 'accent' : 'faint'}
            numberOfLines={1}
            style={styles.time}
          >
            {chat.lastMessage ? listTime(chat.lastMessage.createdAt, now) : ''}
          </Text>
        </View>
        <Text size={14} numberOfLines={1} tone={unsent ? 'danger' : loud ? 'ink' : 'muted'}>
          {unsent || preview}
        </Text>
      </View>
    </Pressable>
  );
});

/**
 * `title` may shrink and `time` may not, so a long title is cut before the time is. `gap` takes up
 * what is left and pushes the time to the far edge.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  muted: { opacity: 0.5 },
  lines: { flex: 1, minWidth: 0, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1 },
  gap: { flex: 1 },
  time: { flexShrink: 0 },
});
