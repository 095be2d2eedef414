/*
 * Lists a chat's pinned messages, lets the user jump to one and, where allowed, unpin it. The list
 * comes from usePins and unpinning goes through setPinned, which changes the same held answer, so
 * the sheet keeps no list of its own. With no pins, EmptyList gets the state of the request along
 * with the scene to show.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { nameOrYou, useNamed } from '@/messages/names';
import { monthDay } from '@/rules';
import { IconButton, Text } from '@/ui/controls';
import { EmptyList } from '@/ui/EmptyList';
import { EmptyScene } from '@/ui/EmptyScene';
import { Settled } from '@/ui/Settled';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useTheme } from '@/ui/theme';
import { pinText, setPinned, usePins } from './usePins';

/**
 * Jumping is left to the parent, which gets only the id; nothing here closes the sheet.
 */
type Props = { chatId: string; onJump: (messageId: string) => void };

/** What stands in the sheet of pinned messages. */
export function PinsSheet({ chatId, onJump }: Props) {
  const bottom = useSheetFoot();
  // The rest, among it isLoaded, problem and reload, goes to EmptyList, which can thus tell an
  // empty chat from an answer that is still due or has failed.
  const { pins, canPin, ...asked } = usePins(chatId);
  return (
    <ScrollView style={styles.scroll} contentContainerStyle={{ paddingBottom: bottom + 16 }}>
      <Text display size={22} accessibilityRole="header" style={styles.title}>
        Pinned messages
      </Text>
      <Settled at={pins.length}>
        {pins.map(({ message }) => (
          <Pin key={message.id} message={message} canPin={canPin} onJump={onJump} />
        ))}
      </Settled>
      {pins.length === 0 && (
        <EmptyList {...asked}>
          <EmptyScene
            small
            kind="pins"
            title="Nothing pinned yet"
            text="Long-press a message and choose Pin to keep it handy here."
          />
        </EmptyList>
      )}
    </ScrollView>
  );
}

type PinProps = Pick<Props, 'onJump'> & { message: Message; canPin: boolean };

/**
 * The row holds two separate buttons side by side, so pressing Unpin doesn't also jump to the
 * message.
 */
function Pin({ message, canPin, onJump }: PinProps) {
  const { c } = useTheme();
  const { senderId, createdAt } = message;
  const meId = useSession((s) => s.user?.id);
  // Read from the people store by sender, so a changed name shows here without a new list of pins.
  const name = useNamed((people) => nameOrYou(people, senderId, meId));
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="button"
        accessibilityHint="Shows it in the chat"
        onPress={() => onJump(message.id)}
        android_ripple={{ color: c.line }}
        style={({ pressed }) => [styles.pin, pressed && { backgroundColor: c.surface }]}
      >
        <Text size={13} weight="bold" tone="accent">
          {name} · {monthDay(createdAt)}
        </Text>
        <Text size={15} numberOfLines={3}>
          {pinText(message)}
        </Text>
      </Pressable>
      {canPin && (
        <IconButton name="unpin" label="Unpin" box={44} size={20} onPress={() => setPinned(message, false)} />
      )}
    </View>
  );
}

/**
 * The text column may shrink below its content because of minWidth 0, which leaves the unpin
 * button its 44 points.
 */
const styles = StyleSheet.create({
  scroll: { maxHeight: 560, flexShrink: 1 },
  title: { paddingHorizontal: 24, paddingBottom: 8 },
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: 12 },
  pin: { flex: 1, minWidth: 0, gap: 2, paddingLeft: 24, paddingRight: 8, paddingVertical: 10 },
});
