/*
 * Draws one person in the call as a tile: their camera's video if it's on, otherwise their face on
 * a glow, with a ring while they talk and a tag with the name. The tile finds its own entry in the
 * call store by user id, so a change to somebody else's entry leaves it alone. The mute by a
 * moderator and the press come from the parent. The same facts make up both the visible tag and
 * the spoken label.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import { useMyId, usePerson } from '@/calls/screen/callFacts';
import { GlowFace, TalkingRing, TileGlow } from '@/calls/screen/tileVisuals';
import { firstNameOf } from '@/core/format';
import { CallVideo } from '@/platform/CallVideo';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Face } from '@/ui/night/Face';
import { N } from '@/ui/night/palette';

type Props = {
  userId: string;
  width: number;
  height: number;
  /** By a moderator. */
  modMuted: boolean;
  onPress?: (userId: string) => void;
};

/**
 * Shared by the tile and its ring, whose corners have to match.
 */
const RADIUS = 14;
const FACE = 46;
/** A narrower one has room for the name only; its ring tells who talks. */
const LEAST_FOR_TALKING = 100;

export function VoiceTile({ userId, width, height, modMuted, onPress }: Props) {
  // None before the room is joined.
  const tile = useCall((s) => s.tiles.find((one) => one.userId === userId));
  const isFront = useCall((s) => s.frontCamera);
  const person = usePerson(userId);
  const local = userId === useMyId();
  // Either mute is enough. Without a tile only the moderator's counts. If both apply, the icon is
  // amber, the moderator's color.
  const isMuted = tile?.micMuted || modMuted;
  // A mute wins over the speaking flag, so nobody is shown as talking and muted at once.
  const isTalking = tile?.speaking && !isMuted;
  const camera = tile?.camera;
  const name = local ? 'You' : firstNameOf(person);
  // Parts that don't apply are filtered out, which gives "Ana, talking, camera on" or just "You".
  const label = [
    name,
    isTalking && 'talking',
    isMuted && 'muted',
    tile?.lost && 'offline',
    camera && 'camera on',
  ];
  // My own tile has no press, nor has any tile without onPress. It's then disabled and announced
  // as an image instead of a button.
  const press = local ? undefined : onPress;
  return (
    <Pressable
      accessibilityRole={press ? 'button' : 'image'}
      accessibilityLabel={label.filter(Boolean).join(', ')}
      disabled={!press}
      onPress={() => press?.(userId)}
      style={[styles.tile, { width, height }]}
    >
      {camera ? (
        <CallVideo track={camera} mirror={local && isFront} style={StyleSheet.absoluteFill} />
      ) : (
        <>
          <TileGlow person={person} mine={local} />
          <GlowFace size={FACE}>
            <Face me={local} user={person} size={FACE} />
          </GlowFace>
        </>
      )}
      {isTalking && <TalkingRing radius={RADIUS} />}
      <View style={styles.tag}>
        {isMuted && <Icon name="micOff" size={11} color={modMuted ? N.amber : '#fff'} strokeWidth={2.4} />}
        <Text size={11} weight="bold" numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.name}>
          {name}
          {tile?.lost && ' · offline'}
          {isTalking && !local && width >= LEAST_FOR_TALKING && (
            <Text style={styles.talking}> · talking</Text>
          )}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: {
    borderRadius: RADIUS,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: N.card2,
  },
  tag: {
    position: 'absolute',
    left: 8,
    bottom: 6,
    maxWidth: '88%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: 8,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  name: { flexShrink: 1, color: '#fff' },
  talking: { fontSize: 11, color: '#FFD27A' },
});
