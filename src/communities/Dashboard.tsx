/*
 * Draws the constellations tab of the night side with nothing but an empty scene in its centre; it
 * takes no props and reads no data.
 */
import { StyleSheet, View } from 'react-native';
import { EmptyScene } from '@/ui/EmptyScene';
import { NightScreen } from './NightScreen';

export function Dashboard() {
  return (
    <NightScreen tab="constellations" flies={3}>
      <View style={styles.centre}>
        <EmptyScene night kind="constellation" title="Constellations" text="Your communities will be here." />
      </View>
    </NightScreen>
  );
}

const styles = StyleSheet.create({ centre: { flex: 1, justifyContent: 'center' } });
