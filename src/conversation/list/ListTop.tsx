import { StyleSheet, View } from 'react-native';
import { useStore } from '@/core/stores/store';
import { DayLabel } from '@/messages/MessageRow';
import { Spinner } from '@/ui/controls';

type Props = {
  chatId: string;
  /** Of the oldest message held, while there are older ones. */
  day: string | null;
};

/** Always equally high, so that no message moves when older ones are fetched and join. */
export function ListTop({ chatId, day }: Props) {
  const loading = useStore((s) => s.messages[chatId]?.loading ?? false);
  return (
    <View style={styles.top}>
      <View style={styles.spinner}>{loading && <Spinner />}</View>
      {day && <DayLabel day={day} />}
    </View>
  );
}

const styles = StyleSheet.create({
  top: { height: 84, justifyContent: 'flex-end', overflow: 'hidden' },
  spinner: { flex: 1, justifyContent: 'center' },
});
