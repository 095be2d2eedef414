/*
 * Draws up to five faces at fixed places around a small speaker glyph, or a large glyph alone when
 * nobody is there. A screen reader gets the whole circle as one image, labelled with the full
 * count.
 */
import { StyleSheet, View } from 'react-native';
import type { Person } from '@/core/records';
import { useWindowSize } from '@/platform/windowSize';
import { Face } from '@/ui/night/Face';
import { SpeakerGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';

/**
 * The places of the faces and the glyph are measured in this circle: the glyph of 24 at left 93
 * has its middle at 105, half of 210.
 */
const SIZE = 210;
const ROOMY = 800;

/** Where the first ones sit in the circle. */
const LOBBY_FACE_SPOTS = [
  { left: 76, top: 20, size: 58 },
  { left: 26, top: 116, size: 54 },
  { left: 130, top: 116, size: 54 },
  { left: 20, top: 40, size: 44 },
  { left: 146, top: 40, size: 44 },
];

type Props = {
  people: Person[];
  /** Somebody shows something. */
  live: boolean;
};

export function LobbyFaces({ people, live }: Props) {
  const count = people.length;
  const { height } = useWindowSize();
  // On a low phone it would push the nebula's name out of sight.
  const scale = Math.min(1, height / ROOMY);
  // A transform doesn't change the room taken in the layout, so a negative margin does. At a
  // height of 600 the scale is 0.75 and the margin -26.25, which leaves 157.5.
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={count > 0 ? `${count} in voice` : 'Nobody here yet'}
      style={[styles.circle, { margin: ((scale - 1) * SIZE) / 2, transform: [{ scale }] }]}
    >
      {LOBBY_FACE_SPOTS.map(({ size, ...place }, at) => {
        const user = people[at];
        // The ring goes to the first in the list, so the caller's order decides who wears it.
        const ring = live && at === 0 ? `0 0 0 3px ${N.amber}` : undefined;
        return (
          user && <Face key={user.id} user={user} size={size} ring={ring} style={[styles.face, place]} />
        );
      })}
      {count > 0 ? (
        <View style={styles.glyph}>
          <SpeakerGlyph size={24} waves={2} color={N.greenText} />
        </View>
      ) : (
        <SpeakerGlyph size={54} waves={2} color={N.greenText} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  circle: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(28,18,16,0.72)',
  },
  face: { position: 'absolute' },
  glyph: { position: 'absolute', left: 93, top: 92 },
});
