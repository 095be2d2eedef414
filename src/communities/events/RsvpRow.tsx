/*
 * Draws one pill for each entry of RSVP_ANSWERS and hands a press on to answerEvent. Which pill is
 * filled follows from event.mine alone, so the row keeps no answer of its own: it changes when it
 * is given a changed event.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { CommunityEvent } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { byPress } from '@/platform/buttons';
import { RSVP_ANSWERS, type RsvpAnswer } from '@/rules/plannedEvents';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { useBusy } from '@/ui/useBusy';
import { answerEvent } from './answerEvent';

/** Whether I come. Pressing my answer again takes it back. */
export function RsvpRow({ event }: { event: CommunityEvent }) {
  const edge = useStrongEdge();
  const { busy, run } = useBusy();

  function answer(id: RsvpAnswer) {
    // Drops a press while an answer is still under way, so that two quick ones do not both start
    // from the same event.mine.
    if (busy) return;
    haptic.light();
    // With mine at 'going', a press on 'going' sends null and a press on 'maybe' sends 'maybe'.
    run(() => answerEvent(event, id === event.mine ? null : id));
  }

  return (
    <View accessibilityRole="radiogroup" accessibilityLabel="Your answer" {...byPress} style={styles.row}>
      {RSVP_ANSWERS.map(({ id, name }) => {
        const on = id === event.mine;
        // Only 'going' and 'maybe' carry a count, so 'no' shows its bare name.
        const label = id === 'no' ? name : `${name} · ${event[id]}`;
        const fill = id === 'no' ? styles.no : styles.yes;
        return (
          <Pressable
            key={id}
            accessibilityRole="radio"
            accessibilityLabel={label}
            aria-checked={on}
            aria-disabled={busy}
            onPress={() => answer(id)}
            style={({ pressed }) => [styles.pill, edge, on && fill, pressed && styles.pressed]}
          >
            <Text size={13} weight="bold" tone={on && id !== 'no' ? 'accentInk' : 'ink'}>
              {on ? `✓ ${label}` : label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  pill: {
    minHeight: 44,
    paddingHorizontal: 14,
    justifyContent: 'center',
    borderRadius: 22,
    borderWidth: 1.5,
    borderColor: N.edge,
  },
  yes: { borderColor: N.ink, backgroundColor: N.ink },
  no: { borderColor: N.ink, backgroundColor: N.raised },
  pressed: { opacity: 0.8 },
});
