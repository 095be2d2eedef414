/*
 * Draws the newest messages of a conversation and the row in which another is written. Messages
 * come from the shared store, are filtered and cut, and each becomes a `Line`. The places of the
 * lines and the scroll offset live in refs, so that scrolling causes no render here. A change of
 * content size, a change of layout and a new last message each send the list to its end. The
 * writing row has one button, which sends the words if there are some and otherwise opens the
 * firefly reactions.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useRef } from 'react';
import { Pressable, ScrollView, StyleSheet, View, type ViewProps } from 'react-native';
import type { Message } from '@/core/records';
import { useLanternsInView } from '@/core/sight';
import { retry, useOutbox } from '@/core/stores/outbox';
import { useStore } from '@/core/stores/store';
import { useLatestMessages } from '@/core/stores/useLatestMessages';
import { wordsToSend } from '@/core/stores/writing';
import { useWritingLine } from '@/core/stores/writingLine';
import { openCallChat } from '@/navigation';
import { keepFocus } from '@/platform/buttons';
import { attachmentSummary, chatTitle, eventText, shortBody } from '@/rules';
import { IconButton, Input, Spinner, Text } from '@/ui/controls';
import { useReading } from '@/ui/useReading';
import { useWhileTrue } from '@/ui/useWhileTrue';
import { FireflyButton, ReactionButtons } from './Firefly';
import { look } from './watchLook';

type Props = {
  chatId: string;
  meId: string;
  nameOf: (id: string) => string;
  /** Nothing else in sight tells who reads it. */
  isNamed?: boolean;
  /** It was opened to write there. */
  takesKeyboard?: boolean;
};

const SHOWN = 30;

/** The newest messages of the call's chat, and a field to write there. */
export function CallChat({ chatId, meId, nameOf, ...writing }: Props) {
  useLatestMessages(chatId);
  useReading(chatId, useIsFocused());
  /** How far it's scrolled, and where each line begins. */
  const scrolled = useRef(0);
  // Holds each line's top edge within the scrolled content, by message id. Entries stay when their
  // message drops out of the shown ones.
  const lines = useRef(new Map<string, number>());
  // A message is in view when its top lies at or below the scroll offset. At an offset of 200, a
  // line that begins at 180 is cut off and doesn't count, while one at 240 does. An id that was
  // never measured gets -1, which fails at any offset from 0 up.
  useLanternsInView(chatId, () => (id) => (lines.current.get(id) ?? -1) >= scrolled.current);
  const chat = useStore((s) => s.messages[chatId]);
  const scroller = useRef<ScrollView>(null);
  const toEnd = () => scroller.current?.scrollToEnd({ animated: false });
  // Deleted messages go before the cut, so they take none of the 30 places. Without a chat in the
  // store the list is empty and the spinner stands alone.
  const shown = chat?.list.filter(({ deleted }) => !deleted).slice(-SHOWN) ?? [];
  const newest = shown.at(-1)?.id;
  // Where the oldest line goes for it, the content is as high as before, and tells nothing.
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each new message
  useEffect(() => scroller.current?.scrollToEnd({ animated: false }), [newest]);
  return (
    <View style={styles.chat}>
      <ScrollView
        ref={scroller}
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        onContentSizeChange={toEnd}
        onLayout={toEnd}
        onScroll={({ nativeEvent }) => {
          // Comes at most about every 100 ms because of the throttle below, so the offset can lag
          // a little behind a quick scroll.
          scrolled.current = nativeEvent.contentOffset.y;
        }}
        scrollEventThrottle={100}
        style={styles.list}
        contentContainerStyle={styles.lines}
      >
        {!chat?.loaded && <Spinner color={look.muted} />}
        {shown.map((message) => (
          <Line
            key={message.clientId ?? message.id}
            message={message}
            meId={meId}
            nameOf={nameOf}
            onLayout={({ nativeEvent }) => lines.current.set(message.id, nativeEvent.layout.y)}
            onPress={message.attachments.length > 0 ? () => openCallChat(chatId) : undefined}
          />
        ))}
      </ScrollView>
      <WritingRow chatId={chatId} {...writing} />
    </View>
  );
}

type LineProps = {
  message: Message;
  meId: string;
  nameOf: (id: string) => string;
  onLayout: ViewProps['onLayout'];
  /** Leads to what the line only names, as a photo. */
  onPress?: () => void;
};

/** Who wrote what. */
function Line({ message, meId, nameOf, onLayout, onPress }: LineProps) {
  const { id, event, senderId, body, attachments } = message;
  // Read before the early return for events, because hooks must run in the same order on every
  // render.
  const failed = useOutbox((s) => s.items[id]?.status === 'failed');
  // An event gets neither `onLayout` nor `onPress`: its place is never measured, so the check for
  // lines in view doesn't count it.
  if (event) {
    return (
      <Text size={13} style={styles.event}>
        {eventText(event, senderId, meId, nameOf)}
      </Text>
    );
  }
  // Gives three forms after the name: the words alone, a summary of the attachments with a dot and
  // the words, or, where there are no words, the note that an attachment was sent.
  const words = shortBody(body);
  return (
    <View onLayout={onLayout}>
      <Text size={15} accessibilityRole={onPress && 'button'} onPress={onPress} style={styles.text}>
        <Text size={15} weight="bold" style={styles.text}>
          {nameOf(senderId)}
        </Text>{' '}
        {words !== '' && attachments.length > 0 && (
          <Text size={15} style={styles.event}>
            {attachmentSummary(attachments)} ·{' '}
          </Text>
        )}
        {words || (attachments.length > 0 && 'sent an attachment')}
      </Text>
      {failed && (
        <Pressable accessibilityRole="button" hitSlop={8} onPress={() => retry(id)}>
          <Text size={12} weight="bold" style={styles.failed}>
            Not sent · Tap to try again
          </Text>
        </Pressable>
      )}
    </View>
  );
}

function WritingRow({ chatId, isNamed, takesKeyboard }: Omit<Props, 'meId' | 'nameOf'>) {
  // The selector returns a finished string, so other changes in the store don't render the row
  // again. If `isNamed` is unset or the conversation isn't in the store, the plain placeholder
  // stands.
  const placeholder = useStore((s) => {
    const chat = isNamed && s.conversations[chatId];
    return chat ? `Message ${chatTitle(chat)}` : 'Message';
  });
  const { field, send } = useWritingLine(chatId);
  // Goes by what `wordsToSend` makes of the field and not by its raw value, and so decides which
  // button stands beside it.
  const hasWords = wordsToSend(field.value) !== '';
  const [isReacting, setIsReacting] = useWhileTrue(!hasWords);
  return (
    <View>
      {isReacting && (
        <View style={styles.reactions}>
          <ReactionButtons onDone={() => setIsReacting(false)} />
        </View>
      )}
      <View style={styles.row}>
        <Input
          {...field}
          autoFocus={takesKeyboard}
          accessibilityLabel="Message the call's chat"
          placeholder={placeholder}
          placeholderTextColor={look.muted}
          style={styles.field}
        />
        {hasWords ? (
          <SendButton onPress={send} />
        ) : (
          <FireflyButton
            label={isReacting ? 'Close firefly reactions' : 'Send a firefly reaction'}
            expanded={isReacting}
            onPress={() => setIsReacting(!isReacting)}
          />
        )}
      </View>
    </View>
  );
}

/**
 * `keepFocus` is spread first, so the props after it win where both set the same one.
 */
const SendButton = ({ onPress }: { onPress: () => void }) => (
  <IconButton
    {...keepFocus}
    name="send"
    label="Send"
    color={look.accentInk}
    box={44}
    onPress={onPress}
    style={styles.send}
  />
);

/**
 * `lines` fills at least the list's height and aligns to its end, so that a few messages sit just
 * above the field. The reactions float 52 from the bottom, which clears a row of 44 and the gap of
 * 8.
 */
const styles = StyleSheet.create({
  // A basis in points: the messages would else make the page as high as they are.
  chat: { flexGrow: 1, flexShrink: 0, flexBasis: 120, gap: 8 },
  list: { flex: 1 },
  lines: { flexGrow: 1, justifyContent: 'flex-end', gap: 6 },
  event: { color: look.muted },
  text: { color: look.ink },
  failed: { color: '#FF8A80' },
  // Over the messages, which stay where they are.
  reactions: {
    position: 'absolute',
    right: 0,
    bottom: 52,
    zIndex: 1,
    borderRadius: 24,
    padding: 2,
    backgroundColor: look.button,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: {
    minHeight: 44,
    borderWidth: 1,
    borderColor: look.line,
    borderRadius: 22,
    paddingHorizontal: 16,
    color: look.ink,
    backgroundColor: look.button,
  },
  send: { borderRadius: 22, backgroundColor: look.accent },
});
