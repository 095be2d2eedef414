import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/core/stores/store';
import { Skeleton } from '@/ui/Skeleton';
import { TypingBubble } from '../TypingBubble';

type Props = {
  chatId: string;
  isGroup: boolean;
  night?: boolean;
  /** For a chat in which nobody has written yet. */
  children: ReactNode;
};

/** Stands in the list's place while it is on its way, and while there is nothing in it. */
export function NoMessages({ chatId, isGroup, night, children }: Props) {
  const isEmpty = useStore(({ messages: { [chatId]: held } }) => held?.loaded && !held.hasMore);
  return (
    <View style={[styles.fill, !isEmpty && styles.atEnd]}>
      {isEmpty ? children : <Skeleton kind="messages" night={night} />}
      <View style={styles.end}>
        <TypingBubble chatId={chatId} isGroup={isGroup} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  atEnd: { justifyContent: 'flex-end', overflow: 'hidden' },
  end: { paddingBottom: 10 },
});
