import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type ApiFailure, isRefusal } from '@/core/http';
import { Text } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { NotLoaded } from '@/ui/NotLoaded';

type Props = { problem: ApiFailure | null; onTryAgain: () => void };

/** Stands there until the profile is there, or says why it isn't. */
export function Missing({ problem, onTryAgain }: Props) {
  const { bottom } = useSafeAreaInsets();
  if (!problem) return <Loading />;
  if (!isRefusal(problem)) return <NotLoaded text={problem.message} onTryAgain={onTryAgain} />;
  return (
    <View style={[styles.missing, { paddingBottom: bottom + 40 }]}>
      <Text tone="muted" accessibilityRole="alert">
        This profile isn't available.
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ missing: { paddingTop: 96, alignItems: 'center' } });
