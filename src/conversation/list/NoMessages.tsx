import { type ReactNode, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useStore } from '@/core/stores/store';
import { dragHidesKeyboard, tapsWithKeyboard } from '@/platform/lists';
import { Skeleton } from '@/ui/Skeleton';

type Props = {
  chatId: string;
  night?: boolean;
  beginning: ReactNode;
  /** In place of the beginning, where that alone would say too little. */
  empty?: ReactNode;
  end: ReactNode;
  /** What was sent, or came live, before the list did. */
  children: ReactNode[];
};

/**
 * Stands in the list's place while it is on its way, and while there is nothing in it. What stands around the messages
 * is where the first one will find it.
 */
export function NoMessages({ chatId, night, beginning, empty, end, children }: Props) {
  const scroll = useRef<ScrollView>(null);
  const isEmpty = useStore(({ messages }) => messages[chatId]?.loaded && !messages[chatId].hasMore);
  const toEnd = () => scroll.current?.scrollToEnd({ animated: false });
  if (children.length > 0) {
    return (
      <ScrollView
        ref={scroll}
        onContentSizeChange={toEnd}
        onLayout={toEnd}
        {...dragHidesKeyboard}
        {...tapsWithKeyboard}
        contentContainerStyle={styles.beginning}
      >
        <Skeleton atOnce kind="messages" night={night} />
        {children}
        <View style={styles.end}>{end}</View>
      </ScrollView>
    );
  }
  return (
    <View style={[styles.fill, !isEmpty && styles.loading]}>
      {!isEmpty ? (
        <Skeleton kind="messages" night={night} />
      ) : (
        (empty ?? (
          <ScrollView {...dragHidesKeyboard} {...tapsWithKeyboard} contentContainerStyle={styles.beginning}>
            {beginning}
          </ScrollView>
        ))
      )}
      <View style={styles.end}>{end}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  loading: { justifyContent: 'flex-end', overflow: 'hidden' },
  beginning: { flexGrow: 1, justifyContent: 'flex-end' },
  end: { paddingBottom: 10 },
});
