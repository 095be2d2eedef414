import { StyleSheet, View } from 'react-native';
import { EmptyScene } from '@/ui/EmptyScene';
import { flyHome } from '@/ui/flight/flight';
import { NightButton } from '@/ui/night/NightButton';

export function Dashboard() {
  return (
    <View style={styles.centre}>
      <EmptyScene night kind="constellation" title="Constellations" text="Your communities will be here.">
        <NightButton label="Back to your chats" onPress={() => flyHome()} />
      </EmptyScene>
    </View>
  );
}

const styles = StyleSheet.create({ centre: { flex: 1, justifyContent: 'center' } });
