import { StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/ui/controls';

/** Stands over the message that answers what its trail or signal asked. */
export const AnswerMark = () => (
  <Text size={11} weight="bold" style={styles.mark}>
    ✓ THE ANSWER
  </Text>
);

/** Lies behind that message. */
export const AnswerPanel = ({ style }: { style: ViewStyle }) => (
  <View pointerEvents="none" style={[styles.panel, style]} />
);

const styles = StyleSheet.create({
  mark: { color: '#86efac', letterSpacing: 0.6, marginBottom: 4 },
  panel: {
    position: 'absolute',
    bottom: 0,
    left: 8,
    right: 8,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: '#1f5135',
    backgroundColor: '#0f2a1b',
  },
});
