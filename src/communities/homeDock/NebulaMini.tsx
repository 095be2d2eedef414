/*
 * Draws one pinned nebula in a modal while the dock's store holds a pin in `nebula`. The header
 * works from the pin alone, so it shows at once, while the talk below it waits for the
 * constellation's detail. Unpinning and closing both end by setting `nebula` to null, and "Open"
 * closes the whole dock before it navigates.
 */
import { StyleSheet, View } from 'react-native';
import type { NebulaPin } from '@/core/constellationRecords';
import { flyToPlace } from '@/navigation';
import { IconButton, Text } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { NightButton } from '@/ui/night/NightButton';
import { NightCenter } from '@/ui/night/NightCenter';
import { NightModal } from '@/ui/night/NightModal';
import { N } from '@/ui/night/palette';
import { useLastShown } from '@/ui/night/sheetMotion';
import { inform } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';
import { NebulaGlance } from '../nebulas/NebulaGlance';
import { setPinned } from '../nebulas/nebulaSettings';
import { useConstellation } from '../useConstellation';
import { leaveBy } from './constellations';
import { useHomeDock } from './homeDock';
import { PinGlyph } from './pins';

/**
 * Touches only `nebula`; the store's `open` field keeps its value.
 */
const close = () => useHomeDock.setState({ nebula: null });

/** A pinned nebula over the chats: its newest messages, and a line to write there. */
export function NebulaMini() {
  // Visibility follows `open` and the content follows `pin`, so the content can still be drawn
  // after `open` has become null. Testing `open` for the early return would take the modal away at
  // once.
  const open = useHomeDock((s) => s.nebula);
  const pin = useLastShown(open);
  if (!pin) return null;
  // The key on Talk gives each nebula its own instance, so no state of one talk carries over when
  // another pin is shown.
  return (
    <NightModal
      visible={open !== null}
      onClose={close}
      top={230}
      topShare={0.28}
      bg={N.bg}
      backdrop="rgba(5,3,2,0.4)"
      padded={false}
      accessibilityLabel={`${pin.nebula.name} in ${pin.constellationName}`}
    >
      <Head pin={pin} />
      <Talk key={pin.nebula.id} pin={pin} isOpen={open !== null} />
    </NightModal>
  );
}

/**
 * On failure the message is shown and the nebula stays open. On success it closes only if the
 * store still holds the same nebula id, since the store can change during the await.
 */
async function unpin({ constellationId: cid, nebula: { id } }: NebulaPin) {
  const result = await setPinned(cid, id, false);
  if (!result.ok) return inform("Couldn't unpin it", result.message);
  // Another one may be open by now.
  if (useHomeDock.getState().nebula?.nebula.id === id) close();
}

function Head({ pin }: { pin: NebulaPin }) {
  const { constellationId: id, constellationName, color, iconVersion, nebula } = pin;
  // `busy` disables the pin button while an unpin is running.
  const { busy, run } = useBusy();
  return (
    <View style={styles.head}>
      <ConstellationIcon c={{ id, name: constellationName, color, iconVersion }} size={36} />
      <View style={styles.names}>
        <View style={styles.name}>
          <PinGlyph pin={pin} />
          <Text weight="bold" numberOfLines={1} accessibilityRole="header" style={styles.title}>
            {nebula.name}
          </Text>
        </View>
        <Text size={13} numberOfLines={1} tone="muted">
          {constellationName}
        </Text>
      </View>
      <IconButton
        name="pin"
        label="Unpin from dock"
        size={20}
        box={44}
        disabled={busy}
        onPress={() => run(() => unpin(pin))}
      />
      <NightButton
        label="Open"
        accessibilityLabel={`Open ${nebula.name}`}
        onPress={leaveBy(() => flyToPlace({ constellationId: id, nebulaId: nebula.id }))}
      />
    </View>
  );
}

/** There is nothing to read or write until its constellation is known, and once the nebula is gone. */
function Talk({ pin, isOpen }: { pin: NebulaPin; isOpen: boolean }) {
  const { detail, problem } = useConstellation(pin.constellationId);
  // Looked up in the detail by id, not taken from the pin, so a nebula that has gone from its
  // constellation is noticed here.
  const nebula = detail?.nebulas.find(({ id }) => id === pin.nebula.id);
  if (detail && nebula) {
    return <NebulaGlance c={detail} n={nebula} isOpen={isOpen} />;
  }
  // Three cases remain: no detail and no problem means still loading; a problem shows its own
  // text; a detail that lacks the nebula, with no problem, gets the fallback sentence.
  if (!detail && problem === undefined) return <Loading />;
  return (
    <NightCenter>
      <Text accessibilityRole="alert" tone="ink2" style={styles.problem}>
        {problem ?? "This nebula isn't here any more."}
      </Text>
    </NightCenter>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingLeft: 16,
    paddingRight: 12,
    paddingBottom: 8,
  },
  names: { flex: 1, minWidth: 0, gap: 1 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1 },
  problem: { textAlign: 'center' },
});
