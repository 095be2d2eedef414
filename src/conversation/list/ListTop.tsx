import { StyleSheet, View } from 'react-native';
import { useStore } from '@/core/stores/store';
import { DayLabel } from '@/messages/MessageRow';
import { DayLine } from '@/messages/nebula/DayLine';
import { Spinner } from '@/ui/controls';

type Props = {
  chatId: string;
  /** Of the oldest message held, while there are older ones. */
  day: string | null;
  night?: boolean;
};

export const TOP = 84;

/** Always equally high, so that no message moves when older ones are fetched and join. */
export function ListTop({ chatId, day, night }: Props) {
  const loading = useStore((s) => s.messages[chatId]?.loading ?? false);
  return (
    <View style={styles.top}>
      <View aria-hidden style={styles.spinner}>
        {loading && <Spinner />}
      </View>
      {day && (night ? <DayLine day={day} /> : <DayLabel day={day} />)}
    </View>
  );
}

const styles = StyleSheet.create({
  top: { height: TOP, justifyContent: 'flex-end', overflow: 'hidden' },
  spinner: { flex: 1, justifyContent: 'center' },
});
