import { useIsFocused, useRouter } from 'expo-router';
import { useEffect } from 'react';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { stepNebula } from '@/core/nebulaSections';
import { rememberCxPlace } from '@/core/stores/cxPlace';
import { backToConstellation, nebulaPlace, openBeside } from '@/navigation';
import { Text } from '@/ui/controls';
import { useKeyCommand } from '@/ui/keyCommands';
import { useWide } from '@/ui/layout';
import { NightButton } from '@/ui/night/NightButton';
import { NightCenter } from '@/ui/night/NightCenter';
import { InConstellation } from '../InConstellation';
import { NightScreen } from '../NightScreen';
import { NebulaView } from './NebulaView';

type Props = { cid: string; nid: string };

/** A nebula on a screen of its own. A wide window shows it beside the others instead. */
export function NebulaScreen({ cid, nid }: Props) {
  useEffect(() => rememberCxPlace(cid, nid), [cid, nid]);
  return <InConstellation cid={cid}>{(c) => <Opened c={c} nid={nid} />}</InConstellation>;
}

function Opened({ c, nid }: { c: ConstellationDetail; nid: string }) {
  const router = useRouter();
  const wide = useWide();
  const focused = useIsFocused();
  useEffect(() => {
    // Only what is in front is replaced, and that may be a thread above it.
    if (wide && focused) openBeside(c.id, nid);
  }, [wide, focused, c.id, nid]);

  function step(by: 1 | -1) {
    const next = stepNebula(c, nid, by);
    if (next) router.replace(nebulaPlace(c.id, next.id));
  }
  useKeyCommand('prevNebula', () => step(-1), focused && !wide);
  useKeyCommand('nextNebula', () => step(1), focused && !wide);

  const nebula = c.nebulas.find(({ id }) => id === nid);
  return (
    <NightScreen flies={nebula?.kind === 'voice' ? 2 : 1} covered={nebula?.kind === 'text'}>
      {nebula ? (
        <NebulaView key={nid} c={c} n={nebula} />
      ) : (
        <NightCenter>
          <Text size={15} accessibilityRole="alert" tone="ink2" style={{ textAlign: 'center' }}>
            That nebula isn't there any more.
          </Text>
          <NightButton kind="outline" label={`Back to ${c.name}`} onPress={() => backToConstellation(c.id)} />
        </NightCenter>
      )}
    </NightScreen>
  );
}
