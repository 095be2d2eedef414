import { createContext, Fragment, memo, type ReactNode, type RefObject, use } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { Text } from '@/ui/controls';
import { ErrorBoundary } from '@/ui/ErrorBoundary';

/** A message, prepared to be drawn. The day's first one names the day. */
export type Row = { key: string; message: Message; day: string | null };

/**
 * What rows need to know of their list. They aren't given it as `extraData`: the list remembers how high they are for
 * the next time that the chat is opened, unless that is another object by then.
 */
export type SharedByRows = {
  renderRow: (row: Row, highlight: boolean) => ReactNode;
  highlighted: string | null;
  markedId: string | undefined;
  markedRow: RefObject<View | null>;
  firstId: string | null;
  hasMore: boolean;
  zone: string;
};

export const SharedContext = createContext<SharedByRows | null>(null);
/** Above the very first message. */
export const BeginningContext = createContext<ReactNode>(null);

export const renderItem = ({ item }: { item: Row }) => <ListRow row={item} />;

const ListRow = memo(function ListRow({ row }: { row: Row }) {
  const shared = use(SharedContext);
  if (!shared) return null;
  const { renderRow, highlighted, markedId, markedRow, firstId, hasMore, zone } = shared;
  const { id } = row.message;
  const isFirst = id === firstId;
  return (
    // Rows keep the times that they have written.
    <Fragment key={zone}>
      {isFirst && !hasMore && <Beginning />}
      {/* Until older messages are there, the list's top names the day. */}
      <ErrorBoundary instead={cantShow}>
        {renderRow(isFirst && hasMore && row.day ? { ...row, day: null } : row, id === highlighted)}
      </ErrorBoundary>
      {id === markedId && <View ref={markedRow} pointerEvents="none" style={StyleSheet.absoluteFill} />}
    </Fragment>
  );
});

const cantShow = () => (
  <Text size={13} tone="muted" style={styles.notShown}>
    This message can't be shown.
  </Text>
);

const Beginning = () => use(BeginningContext);

const styles = StyleSheet.create({ notShown: { paddingHorizontal: 16, paddingVertical: 8 } });
