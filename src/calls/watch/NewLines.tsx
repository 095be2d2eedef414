import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { onLive } from '@/core/live/bus';
import type { Message } from '@/core/records';
import { currentCopy } from '@/core/stores/changeMessage';
import { useStore } from '@/core/stores/store';
import { Line } from './CallChat';

const SHOWN_MS = 7000;
const MOST = 3;

type Props = {
  chatId: string;
  meId: string;
  nameOf: (id: string) => string;
  /** Leads to the chat, where there is more of it to see, as the photos that somebody sent. */
  onPress?: () => void;
};

/** What friends write while the call fills the window, for as long as it takes to read. */
export function NewLines({ chatId, meId, nameOf, onPress }: Props) {
  const [messages, setMessages] = useState<Message[]>([]);
  useEffect(
    () =>
      onLive((kind, payload) => {
        if (kind !== 'message:new') return;
        const { message } = payload;
        if (message.conversationId !== chatId || message.senderId === meId || message.event) return;
        setMessages((shown) => [...shown, message].slice(-MOST));
        setTimeout(() => setMessages((shown) => shown.filter((one) => one !== message)), SHOWN_MS);
      }),
    [chatId, meId],
  );
  return (
    <View accessibilityLiveRegion="polite" style={styles.lines}>
      {messages.map((message) => (
        <NewLine key={message.id} {...{ message, meId, nameOf, onPress }} />
      ))}
    </View>
  );
}

function NewLine({ message, onPress, ...names }: { message: Message } & Omit<Props, 'chatId'>) {
  const isDeleted = useStore(() => currentCopy(message).deleted);
  if (isDeleted) return null;
  const line = <Line message={message} maxLines={3} {...names} />;
  return (
    <Animated.View entering={FadeIn.duration(160)} exiting={FadeOut.duration(160)} style={styles.line}>
      {onPress ? (
        <Pressable accessibilityRole="button" hitSlop={8} onPress={onPress}>
          {line}
        </Pressable>
      ) : (
        line
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  lines: { alignItems: 'flex-start', gap: 6 },
  // What it lies over may be text, too.
  line: {
    borderRadius: 16,
    paddingHorizontal: 14,
    paddingVertical: 7,
    backgroundColor: 'rgba(18,12,10,0.86)',
  },
});
