/*
 * Draws the light effects of a call tile, which TileView stacks in order: TileGlow at the back,
 * GlowFace around the avatar, and TalkingRing over the video while the person speaks. They keep no
 * state of their own and follow the props they get. The talking colour is shared with VoiceStage,
 * so both show speech alike.
 */
import { type ReactNode, useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import type { Person } from '@/core/records';
import { Picture } from '@/platform/Picture';
import Svg, { RadialGradient, Rect, Stop } from '@/platform/svg';
import { colorsFor } from '@/rules';
import { between, useSwings } from '@/ui/loop';
import { avatarSource } from '@/ui/pictures';

const MY_COLORS = ['#FFCF8A', '#F47A1F'] as const;
const DARKEST = '#1C1210';
export const TALKING = '#FFA54A';

type GlowProps = { person: Pick<Person, 'id' | 'avatarVersion'>; mine?: boolean };

/** The light of a tile without video: the person's photo out of focus, or their colours. */
export function TileGlow({ person, mine }: GlowProps) {
  // Keeps the gradient ids of one tile apart from those of the others, as the fills below refer to
  // them by name.
  const id = useId();
  const [light, deep] = mine ? MY_COLORS : colorsFor(person.id);
  // The edge gradient comes last, so it darkens the rim over photo and colours alike.
  return (
    <View aria-hidden pointerEvents="none" style={styles.glow}>
      {person.avatarVersion && (
        <Picture
          source={avatarSource(person.id, person.avatarVersion)}
          blur={36}
          fadeMs={200}
          style={styles.photo}
        />
      )}
      <View style={StyleSheet.absoluteFill}>
        <Svg width="100%" height="100%">
          <RadialGradient id={`${id}light`} cx="42%" cy="40%" r="75%">
            <Stop offset="0" stopColor={light} />
            <Stop offset="0.48" stopColor={deep} />
            <Stop offset="1" stopColor={DARKEST} />
          </RadialGradient>
          <RadialGradient id={`${id}edge`} cx="50%" cy="45%" r="75%">
            <Stop offset="0" stopColor={DARKEST} stopOpacity={0} />
            <Stop offset="1" stopColor={DARKEST} stopOpacity={0.55} />
          </RadialGradient>
          {!person.avatarVersion && (
            <>
              <Rect width="100%" height="100%" fill={deep} opacity={0.85} />
              <Rect width="100%" height="100%" fill={`url(#${id}light)`} />
            </>
          )}
          <Rect width="100%" height="100%" fill={`url(#${id}edge)`} />
        </Svg>
      </View>
    </View>
  );
}

type FaceProps = { size: number; glowing?: boolean; children: ReactNode };

/** Lifts an avatar off its glow. */
export function GlowFace({ size, glowing, children }: FaceProps) {
  return (
    <View
      style={[
        { width: size, height: size, borderRadius: size / 2 },
        styles.face,
        glowing && styles.ringingFace,
      ]}
    >
      {children}
    </View>
  );
}

const breathing = between({ opacity: 0.75 }, { opacity: 1 });

/** Lies over the tile of whoever speaks. */
export function TalkingRing({ radius }: { radius: number }) {
  const swing = useSwings({ keyframes: breathing, duration: 800 });
  // Two layers, so that the border stays steady while the inner glow swings between 0.75 and 1.
  return (
    <>
      <Animated.View pointerEvents="none" style={[styles.pulse, { borderRadius: radius }, swing]} />
      <View pointerEvents="none" style={[styles.border, { borderRadius: radius }]} />
    </>
  );
}

/**
 * The photo reaches 30% past each side, which keeps its blurred rim outside the clipped tile. A
 * later boxShadow replaces the earlier one whole, so ringingFace repeats the white ring that face
 * draws. The pulse's own opacity yields to the swing's, which comes after it in the style list.
 */
const styles = StyleSheet.create({
  glow: { ...StyleSheet.absoluteFill, overflow: 'hidden', backgroundColor: DARKEST },
  photo: { position: 'absolute', left: '-30%', top: '-30%', width: '160%', height: '160%', opacity: 0.85 },
  face: { boxShadow: '0 0 0 3px rgba(255,255,255,0.25), 0 10px 30px rgba(0,0,0,0.35)' },
  ringingFace: {
    opacity: 0.85,
    boxShadow: '0 0 0 3px rgba(255,255,255,0.25), 0 0 44px 6px rgba(255,165,74,0.55)',
  },
  pulse: {
    ...StyleSheet.absoluteFill,
    opacity: 0.85,
    boxShadow: 'inset 0 0 28px 6px rgba(255,165,74,0.5)',
  },
  border: { ...StyleSheet.absoluteFill, borderWidth: 3, borderColor: TALKING },
});
