import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { nebulaLabel } from '@/rules/nebulas';
import { Text } from '@/ui/controls';
import { Later } from '@/ui/Later';
import { StarGlyph } from '@/ui/night/glyphs';
import { NightCenter } from '@/ui/night/NightCenter';
import { NightHeader } from '@/ui/night/NightHeader';
import { N } from '@/ui/night/palette';
import { loadVoice } from '../voice/loadVoice';

/** What the home of a wide window lets a nebula's header change. */
export type WideOptions = { membersShown: boolean; toggleMembers: () => void };

/** What every kind of nebula is given. Each draws its own header. */
export type NebulaProps = { c: ConstellationDetail; n: Nebula; wide?: WideOptions };

const loadChat = () => import('./NebulaChat');

/** What a nebula shows, on its own screen and beside the others. */
export function NebulaView({ c, n, wide }: NebulaProps) {
  switch (n.kind) {
    case 'text':
      return <Later load={loadChat}>{({ NebulaChat }) => <NebulaChat c={c} n={n} wide={wide} />}</Later>;
    case 'voice':
      return <Later load={loadVoice}>{({ VoiceNebula }) => <VoiceNebula c={c} n={n} wide={!!wide} />}</Later>;
    case 'forum':
      return <Soon c={c} n={n} wide={wide} />;
  }
}

const Soon = ({ c, n, wide }: NebulaProps) => (
  <>
    {!wide && <NightHeader title={nebulaLabel(n)} subtitle={c.name} />}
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
        Soon you can read and start signals here.
      </Text>
    </NightCenter>
  </>
);
