/*
 * Draws a dark board tile with a constellation's icon, name and member count and, outside a
 * preview, one action beneath them. `JoinOrOpen` keeps that action's state to itself, so a join
 * redraws the button and leaves the tile as it was. Its answer goes two ways: into local state,
 * which changes the button at once, and to the stores, through `arrive` and `askAgain`, so that
 * the rest of the app can catch up.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { cx } from '@/core/api';
import { whileSignedIn } from '@/core/late';
import { useShownBusy } from '@/core/patience';
import type { BoardTile } from '@/core/records';
import { askAgain } from '@/core/serverData';
import { arrive } from '@/core/stores/arriving';
import { Text } from '@/ui/controls';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { Kicker } from './Kicker';
import { onNight } from './onNight';
import { openConstellation } from './openConstellation';

/**
 * Taken from the board's own union, so the tile's props follow the record when its shape changes.
 */
type ShownConstellation = Extract<BoardTile, { kind: 'constellation' }>['constellation'];

type Props = { c: ShownConstellation; preview?: boolean };

/** A constellation that somebody loves; whoever looks at it can join. */
export function ConstellationTile({ c, preview }: Props) {
  return (
    <View style={styles.tile}>
      <Kicker dark text="I love" />
      <View style={styles.about}>
        <ConstellationIcon c={c} size={30} />
        <View style={styles.names}>
          <Text size={13.5} weight="bold" numberOfLines={2} style={{ color: onNight.ink }}>
            {c.name}
          </Text>
          <Text size={12} style={{ color: onNight.soft }}>
            {`${c.memberCount.toLocaleString()} ${c.memberCount === 1 ? 'member' : 'members'}`}
          </Text>
        </View>
      </View>
      {!preview && <JoinOrOpen c={c} />}
    </View>
  );
}

function JoinOrOpen({ c }: { c: ShownConstellation }) {
  // Runs from idle to busy, then to asked or joined; a failure leads back to idle, which leaves
  // the button ready for another try.
  const [state, setState] = useState<'idle' | 'busy' | 'asked' | 'joined'>('idle');
  const [error, setError] = useState<string | null>(null);
  useShownBusy(state === 'busy');

  async function join() {
    setState('busy');
    setError(null);
    const result = await whileSignedIn(cx.join(c.id));
    if (!result.ok) setError(result.message);
    // `requested` means that the join still waits for approval, so it ends in 'asked'. Any other
    // success ends in 'joined'.
    setState(!result.ok ? 'idle' : result.data.requested ? 'asked' : 'joined');
    if (!result.ok) return;
    // Only an answer that carries nebulas is handed on; a mere request still goes on to refresh
    // the profile below.
    if (result.data.constellation?.nebulas) arrive(result.data.constellation);
    // The profile that is held still says that I'm no member.
    askAgain(['profile']);
  }

  // Either source is enough: `c` is stale right after a join, so the local state fills in until
  // fresh data comes. With `c.joined` false and state 'joined', the label is already 'Open'. It
  // also overrides 'asked': once `c.joined` turns true, the button returns in place of the waiting
  // text.
  const isIn = c.joined || state === 'joined';
  const label = isIn ? 'Open' : c.visibility === 'approval' ? 'Ask to join' : 'Join';
  return (
    <>
      {state === 'asked' && !isIn ? (
        <Text
          size={12.5}
          weight="medium"
          accessibilityLiveRegion="polite"
          style={[styles.asked, { color: onNight.soft }]}
        >
          Asked to join
        </Text>
      ) : (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${label} ${c.name}`}
          aria-busy={state === 'busy'}
          disabled={state === 'busy'}
          onPress={isIn ? () => openConstellation(c.id) : join}
          style={({ pressed }) => [
            styles.button,
            isIn ? styles.open : styles.join,
            { opacity: state === 'busy' ? 0.6 : pressed ? 0.85 : 1 },
          ]}
        >
          <Text size={13.5} weight="bold" style={{ color: isIn ? onNight.ink : '#2A1406' }}>
            {label}
          </Text>
        </Pressable>
      )}
      {error && (
        <Text size={12} accessibilityRole="alert" style={styles.error}>
          {error}
        </Text>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  tile: { flexGrow: 1, borderRadius: 18, padding: 12, gap: 10, backgroundColor: onNight.ground },
  about: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  names: { flex: 1, minWidth: 0 },
  button: { minHeight: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  open: { backgroundColor: 'rgba(255,255,255,0.12)' },
  join: { backgroundColor: '#FFB347' },
  asked: { textAlign: 'center', paddingVertical: 14 },
  error: { color: '#FFB4A8' },
});
