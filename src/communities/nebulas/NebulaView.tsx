import { StyleSheet } from 'react-native';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { Text } from '@/ui/controls';
import { Later } from '@/ui/Later';
import { NightCenter } from '@/ui/night/NightCenter';
import { NightHeader } from '@/ui/night/NightHeader';
import { loadTalk } from '../loadTalk';
import { loadVoice } from '../voice/loadVoice';

/** What the home of a wide window lets a nebula's header change. */
export type WideOptions = { membersShown: boolean; toggleMembers: () => void };

/** What every kind of nebula is given. Each draws its own header. */
export type NebulaProps = { c: ConstellationDetail; n: Nebula; wide?: WideOptions };

/** What a nebula shows, on its own screen and beside the others. */
export function NebulaView({ c, n, wide }: NebulaProps) {
  switch (n.kind) {
    case 'text':
      return <Later load={loadTalk}>{({ NebulaChat }) => <NebulaChat c={c} n={n} wide={wide} />}</Later>;
    case 'voice':
      return <Later load={loadVoice}>{({ VoiceNebula }) => <VoiceNebula c={c} n={n} wide={!!wide} />}</Later>;
    case 'forum':
      return <Later load={loadTalk}>{({ ForumList }) => <ForumList c={c} n={n} wide={!!wide} />}</Later>;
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
