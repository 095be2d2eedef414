import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { CallVideo } from '@/platform/CallVideo';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { call } from '@/ui/theme';
import { type CallTile, useCall } from '../engine/useCall';
import { GlowFace, TalkingRing, TileGlow } from './tileVisuals';

type Props = {
  /** None while the person is still being rung. */
  tile?: CallTile;
  person: Person;
  w: number;
  h: number;
  ringing?: boolean;
  onPress?: (userId: string) => void;
  /** The video covers the tile instead of lying in it whole. */
  fill?: boolean;
};

const RADIUS = 16;
/** A narrower one has room for the name only: an icon tells who is rung, and its ring who talks. */
const LEAST_FOR_STATE = 140;

/** A person's tile, by its `nativeID`. */
export const placeOfTile = (userId: string) => `tile-${userId}`;

/**
 * One person in a call. Their face lies behind the video, for as long as that has no picture yet. Kept as drawn while
 * nothing of theirs changes: somebody in the call speaks all the time.
 */
export const TileView = memo(({ tile, person, w, h, ringing, onPress, fill }: Props) => {
  const isFront = useCall((s) => s.frontCamera);
  const mine = tile?.local ?? false;
  const face = 0.42 * Math.min(w, h);
  const label = [
    person.displayName,
    mine && ', you',
    ringing && ', ringing',
    tile?.lost && ', offline',
    tile?.micMuted && ', muted',
    onPress && '. Tap to pin',
  ];
  return (
    <Pressable
      nativeID={placeOfTile(person.id)}
      accessibilityRole={onPress ? 'button' : 'image'}
      accessibilityLabel={label.filter(Boolean).join('')}
      disabled={!onPress}
      onPress={() => onPress?.(person.id)}
      style={[styles.tile, { width: w, height: h }]}
    >
      <TileGlow person={person} mine={mine} />
      <GlowFace size={face} glowing={ringing}>
        <Avatar user={person} size={face} />
      </GlowFace>
      {tile?.camera && (
        <CallVideo track={tile.camera} contain={!fill} mirror={mine && isFront} style={styles.video} />
      )}
      {tile?.speaking && <TalkingRing radius={RADIUS} />}
      <NamePill tile={tile} person={person} ringing={ringing} isNarrow={w < LEAST_FOR_STATE} />
    </Pressable>
  );
});

type PillProps = Pick<Props, 'tile' | 'person' | 'ringing'> & { isNarrow: boolean };

function NamePill({ tile, person, ringing, isNarrow }: PillProps) {
  const isHeard = tile?.speaking && !tile.local && !tile.micMuted;
  const shown = !isNarrow && (ringing ? 'Ringing…' : isHeard && 'talking');
  const state = tile?.lost ? 'offline' : shown;
  return (
    <View style={styles.pill}>
      {tile?.micMuted && <Icon name="micOff" size={13} color={call.ink} strokeWidth={2.4} />}
      {isNarrow && ringing && <Icon name="phone" size={13} color={call.ink} strokeWidth={2.4} />}
      <Text size={13} weight="bold" numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.name}>
        {tile?.local ? 'You' : firstNameOf(person)}
        {state && (
          <Text size={13} weight="bold" style={state === 'talking' ? styles.talking : styles.waiting}>
            {` · ${state}`}
          </Text>
        )}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    borderRadius: RADIUS,
    overflow: 'hidden',
    backgroundColor: call.tile,
    alignItems: 'center',
    justifyContent: 'center',
  },
  video: { ...StyleSheet.absoluteFill },
  pill: {
    position: 'absolute',
    left: 8,
    bottom: 8,
    maxWidth: '90%',
    height: 24,
    borderRadius: 12,
    paddingHorizontal: 9,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: 'rgba(18,13,11,0.62)',
  },
  name: { flexShrink: 1, color: call.ink },
  waiting: { color: call.ink },
  talking: { color: call.talking },
});
