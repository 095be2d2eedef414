import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { onLive } from '@/core/live/bus';
import type { Message } from '@/core/records';
import { currentCopy } from '@/core/stores/changeMessage';
import { useStore } from '@/core/stores/store';
import { Line } from './CallChat';

const SHOWN_MS = 7000;
const MOST = 3;

type Props = { chatId: string; meId: string; nameOf: (id: string) => string };

/** What friends write while the call fills the window, for as long as it takes to read. */
export function NewLines({ chatId, meId, nameOf }: Props) {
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
        <NewLine key={message.id} message={message} meId={meId} nameOf={nameOf} />
      ))}
    </View>
  );
}

function NewLine({ message, ...names }: { message: Message } & Omit<Props, 'chatId'>) {
  const isDeleted = useStore(() => currentCopy(message).deleted);
  if (isDeleted) return null;
  return (
    <Animated.View entering={FadeIn.duration(160)} exiting={FadeOut.duration(160)} style={styles.line}>
      <Line message={message} maxLines={3} {...names} />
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
