/*
 * Shows a notice with a way back and, if the last place is given, a way to join it again.
 * JoinAgain looks that place up through useConstellation instead of relying on the remembered ids,
 * so the button needs a constellation that is loaded and still has the nebula.
 */
import { StyleSheet } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { useCall } from '@/calls/engine/useCall';
import { inSentence } from '@/rules';
import { backOr } from '@/ui/backOr';
import { useIsAhead } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { SpeakerGlyph } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { TimeOutCard } from '../nebulas/TimedOut';
import { useConstellation } from '../useConstellation';
import { joinVoice } from './joinVoice';

/** Where I was in voice. */
export type LastVoice = { cid: string; nid: string };

/** Comes in softly: whoever has just left sees it only if they stay. */
export const NotInVoice = ({ last }: { last?: LastVoice }) => (
  <Animated.View entering={FadeIn.delay(250)} style={styles.centre}>
    <SpeakerGlyph size={40} />
    <Text size={15} tone="muted" style={styles.text}>
      You're not in a voice nebula right now.
    </Text>
    {last && <JoinAgain {...last} />}
    <NightButton kind="outline" label="Back" onPress={() => backOr('/constellations')} />
  </Animated.View>
);

function JoinAgain({ cid, nid }: LastVoice) {
  const { detail } = useConstellation(cid);
  const connecting = useCall((s) => s.connecting);
  // Hooks must run on each draw, so a missing detail becomes null here, and the early returns wait
  // until after useIsAhead.
  const until = detail?.me.timedOutUntil ?? null;
  const isTimedOut = useIsAhead(until);
  const nebula = detail?.nebulas.find(({ id }) => id === nid);
  if (!detail || !nebula) return null;
  // A time-out takes the place of the button. Once useIsAhead turns false, the button comes back,
  // even if `until` is still set.
  if (until && isTimedOut) return <TimeOutCard until={until} />;
  return (
    <NightButton
      kind="green"
      label={`Join ${inSentence(nebula.name)}`}
      busy={connecting}
      onPress={() => joinVoice(detail, nid)}
    />
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 32 },
  text: { textAlign: 'center' },
});
