import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useCall } from '@/calls/engine/useCall';
import type { VoiceEntry } from '@/core/constellationRecords';
import type { Person } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { Text } from '@/ui/controls';
import { between, useSwings } from '@/ui/loop';
import { Face } from '@/ui/night/Face';
import { FaceRow } from '@/ui/night/FaceRow';
import { N } from '@/ui/night/palette';

/** So many people in voice are shown one by one; of more, the first few and how many others. */
export const VOICE_LIST_MAX = 4;

const NOBODY: ReadonlySet<string> = new Set();

/** Who is in a voice nebula, as far as they are known here. */
export function useVoicePeople(entry?: VoiceEntry): Person[] {
  const everybody = useStore((s) => (entry ? s.people : undefined));
  return entry?.userIds.flatMap((id) => everybody?.[id] ?? []) ?? [];
}

/** Who talks in a voice nebula. Only those who are in it can tell. */
export function useTalking(nebulaId: string): ReadonlySet<string> {
  const tiles = useCall((s) => (s.voice?.nebulaId === nebulaId ? s.tiles : undefined));
  if (!tiles) return NOBODY;
  return new Set(tiles.filter((tile) => tile.speaking && !tile.micMuted).map(({ userId }) => userId));
}

type CountProps = { count: number; small?: boolean };

export const InVoiceCount = ({ count, small }: CountProps) => (
  <Text size={small ? 11 : 12} weight="bold" tone="online">
    {count} in voice
  </Text>
);

const pulse = between(
  { opacity: 0.75, transform: [{ scale: 1 }] },
  { opacity: 1, transform: [{ scale: 1.08 }] },
);

type FaceProps = { user: Person; size: number; talking: boolean };

export const TalkingFace = ({ user, size, talking }: FaceProps) => (
  <View>
    <Face user={user} size={size} />
    {talking && <Ring size={size} />}
  </View>
);

function Ring({ size }: { size: number }) {
  const pulsing = useSwings({ keyframes: pulse, duration: 800 });
  return (
    <Animated.View pointerEvents="none" style={[styles.ring, { borderRadius: size / 2 + 3 }, pulsing]} />
  );
}

/** How many faces overlap before the others are counted. */
const STACK = 3;
const OVERLAP = 7;

export function StackedFaces({ people, size }: { people: Person[]; size: number }) {
  const others = people.length - STACK;
  return (
    <FaceRow people={people.slice(0, STACK)} size={size} bg={N.side} overlap={OVERLAP}>
      {others > 0 && (
        <View style={[styles.others, { width: size, height: size, borderRadius: size / 2 }]}>
          <Text size={10} weight="bold" allowFontScaling={false} tone="ink2">
            +{others}
          </Text>
        </View>
      )}
    </FaceRow>
  );
}

const styles = StyleSheet.create({
  ring: {
    position: 'absolute',
    inset: -3,
    borderWidth: 2,
    borderColor: N.amber,
    opacity: 0.75,
    boxShadow: `0 0 8px ${N.glow}`,
  },
  others: {
    marginLeft: -OVERLAP,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: N.line2,
    boxShadow: `0 0 0 2px ${N.side}`,
  },
});
