/*
 * Sums up the current call in a card with microphone, watch and leave buttons, and draws nothing
 * without a call. Everything is read live from the call and people stores, so the card takes no
 * props. "Watch" closes the dock on its way to the voice screen, while "Leave" only hangs up.
 */
import { StyleSheet, View } from 'react-native';
import { hangUp } from '@/calls/engine/leave';
import { useCall } from '@/calls/engine/useCall';
import { useMicButton } from '@/calls/useMicButton';
import { firstNameOf } from '@/core/format';
import { useStore } from '@/core/stores/store';
import { flyToVoice } from '@/navigation';
import { Text } from '@/ui/controls';
import { SpeakerGlyph } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { useIdsHere, useSharedScreen } from '../voice/voiceHere';
import { leaveBy } from './constellations';

/** The voice nebula that I'm in, if any. */
export function VoiceCard() {
  // Needs both a call and its voice place; a call with no `voice` gives no card either.
  const voice = useCall((s) => (s.call ? s.voice : null));
  const count = useIdsHere().length;
  const mic = useMicButton('');
  const sharing = useSharedScreen()?.userId ?? '';
  const sharer = useStore((s) => s.people[sharing]);
  // Stands after all the hooks, because React needs the same hooks to run in each render, with or
  // without a call.
  if (!voice) return null;
  // The last part is missing when nobody shares or the sharer isn't in the store, and
  // `filter(Boolean)` drops it before the join. For example: "Quay · 3 in voice · Ana sharing", or
  // just "Quay · 3 in voice".
  const about = [voice.constellationName, `${count} in voice`, sharer && `${firstNameOf(sharer)} sharing`];
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <SpeakerGlyph size={20} color={N.greenText} waves={2} />
        <View style={styles.lines}>
          <Text size={15} weight="bold" numberOfLines={1}>
            You're in {voice.nebulaName}
          </Text>
          <Text size={13} numberOfLines={1} tone="online">
            {about.filter(Boolean).join(' · ')}
          </Text>
        </View>
      </View>
      <View style={styles.buttons}>
        <NightButton
          kind="quiet"
          label={mic.disabled ? 'Muted' : mic.label}
          accessibilityLabel={mic.label}
          disabled={mic.disabled}
          onPress={mic.onPress}
          style={styles.button}
        />
        <NightButton kind="quiet" label="Watch" onPress={leaveBy(flyToVoice)} style={styles.button} />
        <NightButton kind="danger" label="Leave" onPress={hangUp} style={styles.button} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 12,
    marginHorizontal: 14,
    padding: 14,
    borderWidth: 1,
    borderRadius: 20,
    borderColor: N.greenEdge,
    backgroundColor: N.greenDeep,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  lines: { flex: 1, minWidth: 0, gap: 1 },
  buttons: { flexDirection: 'row', gap: 8 },
  button: { flex: 1, paddingHorizontal: 8 },
});
