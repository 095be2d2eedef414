import { useFocusEffect } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useMyId, usePersonOf } from '@/calls/screen/callFacts';
import { WatchPortrait } from '@/calls/watch/WatchScreen';
import type { WatchState } from '@/core/records';
import { ThemeOverride } from '@/ui/theme';
import { startFilm } from '../dock/dock';

type Props = {
  watch: WatchState;
  /** So that what steers it is in sight, too. */
  width?: number;
  /** They may reach further down than it does. */
  hasFacesBeside: boolean;
};

/** The video that everybody here watches together. */
export function WatchingHere({ watch, width, hasFacesBeside }: Props) {
  const people = usePersonOf();
  const meId = useMyId();
  useFocusEffect(startFilm);
  if (!meId) return null;
  return (
    <ThemeOverride mode="dark">
      <View style={[styles.video, { maxWidth: width, alignSelf: hasFacesBeside ? 'flex-start' : 'center' }]}>
        <WatchPortrait watch={watch} meId={meId} people={people} />
      </View>
    </ThemeOverride>
  );
}

const styles = StyleSheet.create({ video: { width: '100%', flexShrink: 1 } });
