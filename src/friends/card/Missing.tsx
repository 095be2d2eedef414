/*
 * Chooses what stands in for a profile that can't be drawn: loading while there is no problem, a
 * retry for a failure that may pass, and a plain notice without a retry for a refusal.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type ApiFailure, isRefusal } from '@/core/http';
import { EmptyScene } from '@/ui/EmptyScene';
import { Loading } from '@/ui/Loading';
import { NotLoaded } from '@/ui/NotLoaded';

type Props = { problem: ApiFailure | null; onTryAgain: () => void };

/** Stands there until the profile is there, or says why it isn't. */
export function Missing({ problem, onTryAgain }: Props) {
  const { bottom } = useSafeAreaInsets();
  if (!problem) return <Loading />;
  if (!isRefusal(problem)) return <NotLoaded text={problem.message} onTryAgain={onTryAgain} />;
  // The bottom inset is added so the scene stays clear of the screen's edge.
  return (
    <View role="alert" style={[styles.missing, { paddingBottom: bottom + 24 }]}>
      <EmptyScene small kind="search" title="This profile isn't available." />
    </View>
  );
}

const styles = StyleSheet.create({ missing: { paddingTop: 40 } });
