import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { nebulaLabel } from '@/rules/nebulas';
import { Text } from '@/ui/controls';
import { Later } from '@/ui/Later';
import { StarGlyph } from '@/ui/night/glyphs';
import { NightCenter } from '@/ui/night/NightCenter';
import { N } from '@/ui/night/palette';
import { loadVoice } from '../voice/loadVoice';

const SOON: Record<Exclude<Nebula['kind'], 'voice'>, string> = {
  text: 'Soon you can read and write here.',
  forum: 'Soon you can read and start signals here.',
};

/** What the home of a wide window lets a nebula's header change. */
export type WideOptions = { membersShown: boolean; toggleMembers: () => void };

type Props = { c: ConstellationDetail; n: Nebula; wide?: WideOptions };

/** What a nebula shows, on its own screen and beside the others. Its talk is still to come. */
export function NebulaView({ c, n, wide }: Props) {
  if (n.kind === 'voice') {
    return <Later load={loadVoice}>{({ VoiceNebula }) => <VoiceNebula c={c} n={n} wide={!!wide} />}</Later>;
  }
  return (
    <NightCenter>
      <StarGlyph size={28} color={N.amber} />
      <Text
        display
        size={22}
        numberOfLines={2}
        accessibilityRole="header"
        style={{ color: N.ink, textAlign: 'center' }}
      >
        {nebulaLabel(n)}
      </Text>
      <Text size={15} style={{ color: N.muted, textAlign: 'center' }}>
        {SOON[n.kind]}
      </Text>
    </NightCenter>
  );
}
