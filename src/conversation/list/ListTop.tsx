import { StyleSheet, View } from 'react-native';
import { useStore } from '@/core/stores/store';
import { DayLabel } from '@/messages/MessageRow';
import { DayLine } from '@/messages/nebula/DayLine';
import { Spinner } from '@/ui/controls';

/** Its height. */
export const TOP = 84;

type Props = {
  chatId: string;
  /** There are messages before the oldest one held. */
  hasMore: boolean;
  /** Of the oldest one. */
  day: string | null;
  night?: boolean;
};

/** Stands in a `top` of the list. */
export function ListTop({ chatId, hasMore, day, night }: Props) {
  const isComing = useStore(({ messages }) => hasMore && messages[chatId]?.loading);
  return (
    <>
      {isComing && (
        <View aria-hidden style={styles.spinner}>
          <Spinner />
        </View>
      )}
      {hasMore && day && (night ? <DayLine day={day} /> : <DayLabel day={day} />)}
    </>
  );
}

const styles = StyleSheet.create({ spinner: { flex: 1, justifyContent: 'center' } });
