import { StyleSheet } from 'react-native';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { Text } from '@/ui/controls';
import { NightCenter } from '@/ui/night/NightCenter';
import { NightHeader } from '@/ui/night/NightHeader';
import { ForumList } from '../threads/ForumList';
import { VoiceNebula } from '../voice/VoiceNebula';
import { NebulaChat } from './NebulaChat';

/** What the home of a wide window lets a nebula's header change. */
export type WideOptions = { membersShown: boolean; toggleMembers: () => void };

/** What every kind of nebula is given. Each draws its own header. */
export type NebulaProps = { c: ConstellationDetail; n: Nebula; wide?: WideOptions };

/** What a nebula shows, on its own screen and beside the others. */
export function NebulaView({ c, n, wide }: NebulaProps) {
  switch (n.kind) {
    case 'text':
      return <NebulaChat c={c} n={n} wide={wide} />;
    case 'voice':
      return <VoiceNebula c={c} n={n} wide={!!wide} />;
    case 'forum':
      return <ForumList c={c} n={n} wide={!!wide} />;
    default:
      return <NewerNebula n={n} />;
  }
}

/** Of a kind that came after this version of the app. */
const NewerNebula = ({ n }: { n: Nebula }) => (
  <>
    <NightHeader title={n.name} />
    <NightCenter>
      <Text tone="ink2" style={styles.centred}>
        This version of Quivel can't show this nebula yet. Update the app to see it.
      </Text>
    </NightCenter>
  </>
);

const styles = StyleSheet.create({ centred: { textAlign: 'center' } });
