/*
 * Shows a voice nebula from outside its call: its name, the faces of those who are in it, a line
 * about them and the way in. The nebula's voice entry is looked up once in the constellation's
 * details, and both the faces and the line are drawn from it. WayIn at the foot decides between
 * opening the call, a time-out card and joining. The microphone and camera choices live there as
 * local state and reach the call through joinVoice.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCall } from '@/calls/engine/useCall';
import type { ConstellationDetail, Nebula, VoiceEntry } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { constellationHome, openVoice } from '@/navigation';
import { inSentence } from '@/rules';
import { whoLine } from '@/rules/nebulas';
import { backOr } from '@/ui/backOr';
import { useIsAhead } from '@/ui/clocks';
import { IconButton, Text } from '@/ui/controls';
import { Live } from '@/ui/night/Live';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { TimeOutCard } from '../nebulas/TimedOut';
import { useVoicePeople } from '../nebulas/voiceFaces';
import { joinVoice } from './joinVoice';
import { LobbyFaces } from './LobbyFaces';
import { RoundToggle } from './RoundToggle';
import { useIsInVoice } from './voiceHere';

type Props = { c: ConstellationDetail; n: Nebula; wide: boolean };

/** What one sees of a voice nebula before dropping in. */
export function VoiceLobby({ c, n, wide }: Props) {
  // The top inset counts in the narrow form only: an inset of 47 gives a padding of 53, while the
  // wide form has 14 whatever the inset. The bottom inset counts in both.
  const { top, bottom } = useSafeAreaInsets();
  // Undefined when the constellation lists no voice entry for this nebula. The parts below accept
  // that and then show nothing as live or shared.
  const entry = c.voice.find(({ nebulaId }) => nebulaId === n.id);
  const people = useVoicePeople(entry);
  return (
    <View style={styles.fill}>
      <View style={[styles.top, { paddingTop: wide ? 14 : top + 6 }]}>
        {!wide && (
          <IconButton
            name="chevronLeft"
            label={`Back to ${c.name}`}
            size={24}
            box={44}
            color={N.ink}
            onPress={() => backOr(constellationHome(c.id))}
          />
        )}
        <Text size={13} numberOfLines={1} tone="muted" style={styles.where}>
          {inSentence(c.name)} · Voice
        </Text>
      </View>
      <ScrollView contentContainerStyle={styles.column}>
        <LobbyFaces people={people} live={entry?.live ?? false} />
        <Text display size={30} accessibilityRole="header" style={styles.name}>
          {n.name}
        </Text>
        <Text size={15} tone="ink2" style={styles.words}>
          Drop in any time · no ringing
        </Text>
        <WhoIsHere people={people} entry={entry} />
      </ScrollView>
      <View style={[styles.foot, { marginBottom: bottom + 24 }]}>
        <WayIn c={c} n={n} />
      </View>
    </View>
  );
}

type WhoProps = { people: Person[]; entry?: VoiceEntry };

/**
 * Works from people for the names and the count, and from entry for what is live and shared. With
 * no people it returns before entry is looked at.
 */
function WhoIsHere({ people, entry }: WhoProps) {
  if (people.length === 0) {
    return (
      <Text size={14} tone="muted" style={styles.line}>
        Nobody's here yet. Join and others can drop in.
      </Text>
    );
  }
  // Only the first id in sharing is looked up. With no entry, an empty list or a sharer who isn't
  // among people, the result is undefined and the line about the screen is left out.
  const sharer = people.find(({ id }) => id === entry?.sharing[0]);
  // At most three people go to whoLine, next to the full count. With five here it gets three
  // people and the number 5, and the verb is "are"; with one it is "is".
  return (
    <>
      <View style={styles.pill}>
        <Text size={14} tone="ink2" style={styles.who}>
          {whoLine(people.slice(0, 3), people.length)} {people.length === 1 ? 'is' : 'are'} here
        </Text>
        {entry?.live && <Live />}
      </View>
      {sharer && (
        <Text size={14} tone="muted" style={styles.line}>
          {firstNameOf(sharer)} is sharing their screen
        </Text>
      )}
    </>
  );
}

/**
 * The checks go in order: whoever is in already gets the way to the call, even during a time-out;
 * then a running time-out hides the toggles and the button; everybody else can join.
 */
function WayIn({ c, n }: Pick<Props, 'c' | 'n'>) {
  const isIn = useIsInVoice(n.id);
  const { timedOutUntil } = c.me;
  // Follows the clock, so that the card gives way to the join button once the time has passed.
  const isTimedOut = useIsAhead(timedOutUntil);
  const connecting = useCall((s) => s.connecting);
  // One starts with the microphone on and the camera off. The toggles change nothing but these two
  // values, which are handed over when the join button is pressed.
  const [mic, setMic] = useState(true);
  const [video, setVideo] = useState(false);
  // The early returns come after all the hooks, which have to run in the same order on every
  // render.
  if (isIn) {
    return <NightButton kind="green" height={54} label="You're in · Open voice" onPress={openVoice} />;
  }
  // The first half rules out a missing time, so that the card gets a real one; the second half
  // rules out one that has passed.
  if (timedOutUntil && isTimedOut) return <TimeOutCard until={timedOutUntil} />;
  return (
    <>
      <View style={styles.toggles}>
        <RoundToggle
          icon={mic ? 'mic' : 'micOff'}
          label={mic ? 'Microphone on' : 'Microphone off'}
          on={mic}
          onPress={() => setMic(!mic)}
        />
        <RoundToggle
          icon={video ? 'video' : 'videoOff'}
          label={video ? 'Camera on' : 'Camera off'}
          on={video}
          onPress={() => setVideo(!video)}
        />
      </View>
      <NightButton
        kind="green"
        height={54}
        label={connecting ? 'Joining…' : 'Join voice'}
        busy={connecting}
        onPress={() => {
          haptic.light();
          // The result isn't used here. Progress shows through connecting in the call store, which
          // changes the label and makes the button busy.
          joinVoice(c, n.id, { mic, video });
        }}
      />
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  top: { minHeight: 50, paddingHorizontal: 12, flexDirection: 'row', alignItems: 'center', gap: 4 },
  where: { flex: 1, minWidth: 0, paddingHorizontal: 8 },
  column: {
    flexGrow: 1,
    alignItems: 'center',
    gap: 14,
    // No more, so that a small phone shows who is there.
    paddingVertical: 8,
    paddingHorizontal: 20,
  },
  // In a browser a name without spaces would go over the edges otherwise.
  name: { maxWidth: '100%', textAlign: 'center' },
  words: { textAlign: 'center' },
  line: { textAlign: 'center' },
  pill: {
    maxWidth: '100%',
    minHeight: 38,
    paddingHorizontal: 16,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderRadius: 19,
    backgroundColor: N.card2,
  },
  who: { flexShrink: 1, minWidth: 0, textAlign: 'center' },
  foot: { width: '100%', maxWidth: 480, alignSelf: 'center', paddingTop: 14, paddingHorizontal: 20, gap: 14 },
  toggles: { flexDirection: 'row', justifyContent: 'center', gap: 16 },
});
