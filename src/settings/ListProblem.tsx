import { StyleSheet, View } from 'react-native';
import { Notice, TextButton } from '@/ui/controls';

type Props = { text: string; onTryAgain: () => void };

/** Stands in the place of rows that couldn't be loaded. */
export const ListProblem = ({ text, onTryAgain }: Props) => (
  <View style={styles.problem}>
    <Notice>{text}</Notice>
    <TextButton label="Try again" onPress={onTryAgain} style={styles.again} />
  </View>
);

const styles = StyleSheet.create({
  problem: { gap: 4, paddingHorizontal: 20, paddingBottom: 4 },
  again: { alignSelf: 'flex-start' },
});
