import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { NightButton } from '@/ui/night/NightButton';

type Props = { problem: { message: string } | null; reload: () => void };

/** Stands where something of a screen will be once it has come, and says so when it can't. */
export const Awaited = ({ problem, reload }: Props) =>
  problem ? (
    <View style={styles.problem}>
      <Text size={14} accessibilityRole="alert" tone="ink2" style={styles.text}>
        {problem.message}
      </Text>
      <NightButton kind="outline" label="Try again" icon="refresh" onPress={reload} />
    </View>
  ) : (
    <Loading small />
  );

const styles = StyleSheet.create({
  problem: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10, paddingVertical: 4 },
  text: { flexGrow: 1, flexShrink: 1, minWidth: 160 },
});
