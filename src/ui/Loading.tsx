import { StyleSheet, View } from 'react-native';
import { useAfter } from './clocks';
import { Spinner } from './controls/Spinner';
import { SKELETON_DELAY_MS } from './Skeleton';

/** Stands where something will be in a moment. What comes at once shows no spinner. */
export const Loading = ({ small }: { small?: boolean }) => (
  <View role="progressbar" aria-label="Loading" style={[styles.centre, small && styles.small]}>
    <Turning />
  </View>
);

const Turning = () =>
  useAfter(SKELETON_DELAY_MS) && (
    <View aria-hidden>
      <Spinner />
    </View>
  );

const styles = StyleSheet.create({
  centre: { flexGrow: 1, minHeight: 240, justifyContent: 'center' },
  small: { minHeight: 72 },
});
