/*
 * Draws one firefly of any width from stacked layers: the lantern's glow at the back, then the two
 * pairs of wings, then the body. Each drawn layer fills the same box with the same view box, so
 * they line up without further placing. The glow and the wings swing by themselves once drawn,
 * unless the firefly is still.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import Svg from '@/platform/svg';
import { between, useSwings } from '../loop';
import { body, leftWings, rightWings } from './fireflyShapes';

type Props = {
  /**
   * The height and the glow's place and size follow from this.
   */
  w: number;
  /** One stroke of the wings, in ms. */
  flap?: number;
  still?: boolean;
  facingLeft?: boolean;
};

/**
 * Rounded to whole points: a width of 16 gives 11.875, so 12. Also used to centre a firefly on its
 * spot.
 */
export const fireflyHeight = (w: number) => Math.round((w * 190) / 256);

const shine = between({ opacity: 0.35 }, { opacity: 1 });
/**
 * Turns against `back` by the same angle, so the two sides beat as mirror images.
 */
const front = between(
  { transform: [{ rotate: '0deg' }, { scale: 1 }] },
  { transform: [{ rotate: '-16deg' }, { scale: 0.84 }] },
);
const back = between(
  { transform: [{ rotate: '0deg' }, { scale: 1 }] },
  { transform: [{ rotate: '16deg' }, { scale: 0.84 }] },
);

/** A firefly on the wing, its lantern glowing. Drawn on a ground of 256 by 190. */
export function Firefly({ w, flap = 150, still = false, facingLeft = false }: Props) {
  const h = fireflyHeight(w);
  // The hooks run for a still firefly too, as React needs the same ones each time; only their
  // styles are left out.
  const shining = useSwings({ keyframes: shine, duration: 550 });
  const beating = useSwings({ keyframes: front, duration: flap });
  const beatingBack = useSwings({ keyframes: back, duration: flap });
  // Points for one unit of the drawing. At a width of 16 the glow is 80 / 16 = 5 wide; its shadow
  // would shrink to 1.92, so it has a least size.
  const unit = w / 256;
  return (
    <View style={{ width: w, height: h, transform: [{ scaleX: facingLeft ? -1 : 1 }] }}>
      <Animated.View
        style={[
          {
            position: 'absolute',
            left: 34 * unit,
            top: 112 * unit,
            width: 80 * unit,
            height: 54 * unit,
            borderRadius: 27 * unit,
            backgroundColor: 'rgba(255,179,71,0.35)',
            boxShadow: `0 0 ${Math.max(6, 0.12 * w)}px ${Math.max(2, 0.05 * w)}px rgba(255,200,90,0.8)`,
            opacity: 0.35,
          },
          !still && shining,
        ]}
      />
      <Animated.View style={[styles.wings, !still && beating]}>
        <Drawing w={w} h={h}>
          {leftWings}
        </Drawing>
      </Animated.View>
      <Animated.View style={[styles.wings, !still && beatingBack]}>
        <Drawing w={w} h={h}>
          {rightWings}
        </Drawing>
      </Animated.View>
      <View style={StyleSheet.absoluteFill}>
        <Drawing w={w} h={h}>
          {body}
        </Drawing>
      </View>
    </View>
  );
}

type DrawingProps = { w: number; h: number; children: ReactNode };

const Drawing = ({ w, h, children }: DrawingProps) => (
  <Svg width={w} height={h} viewBox="0 0 256 190" fill="none">
    {children}
  </Svg>
);

/**
 * The pivot is near 140,92 in the drawing, shared by both pairs of wings.
 */
const styles = StyleSheet.create({
  // As a list: React Native misreads a text with fractions.
  wings: { ...StyleSheet.absoluteFill, transformOrigin: ['54.7%', '48.4%', 0] },
});
