import { StyleSheet, View } from 'react-native';
import { useMyId, usePersonOf } from '@/calls/screen/callFacts';
import { loadWatching } from '@/calls/watch/loadWatching';
import type { WatchState } from '@/core/records';
import { Later } from '@/ui/Later';
import { ThemeOverride } from '@/ui/theme';

/** The video that everybody here watches together. */
export function WatchingHere({ watch }: { watch: WatchState }) {
  const people = usePersonOf();
  const meId = useMyId();
  if (!meId) return null;
  return (
    <ThemeOverride mode="dark">
      <Later load={loadWatching} frame={(meanwhile) => <View style={styles.meanwhile}>{meanwhile}</View>}>
        {({ WatchPortrait }) => <WatchPortrait watch={watch} meId={meId} people={people} />}
      </Later>
    </ThemeOverride>
  );
}

const styles = StyleSheet.create({ meanwhile: { aspectRatio: 16 / 9 } });
