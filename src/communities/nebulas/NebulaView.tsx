import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { nebulaLabel } from '@/rules/nebulas';
import { Text } from '@/ui/controls';
import { SpeakerGlyph, StarGlyph } from '@/ui/night/glyphs';
import { NightCenter } from '@/ui/night/NightCenter';
import { N } from '@/ui/night/palette';

const SOON: Record<Nebula['kind'], string> = {
  text: 'Soon you can read and write here.',
  voice: 'Soon you can talk here.',
  forum: 'Soon you can read and start signals here.',
};

/** What the home of a wide window lets a nebula's header change. */
export type WideOptions = { membersShown: boolean; toggleMembers: () => void };

type Props = { c: ConstellationDetail; n: Nebula; wide?: WideOptions };

/** What a nebula shows, on its own screen and beside the others. Its talk is still to come. */
export function NebulaView({ n }: Props) {
  return (
    <NightCenter>
      {n.kind === 'voice' ? (
        <SpeakerGlyph size={28} color={N.amber} />
      ) : (
        <StarGlyph size={28} color={N.amber} />
      )}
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
