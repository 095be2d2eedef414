import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import Svg, { Circle, Ellipse, G, Path, Rect } from 'react-native-svg';
import { between, useSwings } from '../loop';

type Props = {
  w: number;
  /** One stroke of the wings, in ms. */
  flap?: number;
  still?: boolean;
  facingLeft?: boolean;
};

export const fireflyHeight = (w: number) => Math.round((w * 190) / 256);

const shine = between({ opacity: 0.35 }, { opacity: 1 });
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
  const shining = useSwings({ keyframes: shine, duration: 550 });
  const beating = useSwings({ keyframes: front, duration: flap });
  const beatingBack = useSwings({ keyframes: back, duration: flap });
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
          <G stroke="#f7841f" strokeWidth={10}>
            <Ellipse cx={80} cy={62} rx={66} ry={24} transform="rotate(22 80 62)" />
            <Ellipse cx={118} cy={128} rx={19} ry={42} transform="rotate(-25 118 128)" />
          </G>
        </Drawing>
      </Animated.View>
      <Animated.View style={[styles.wings, !still && beatingBack]}>
        <Drawing w={w} h={h}>
          <G stroke="#f7841f" strokeWidth={10}>
            <Ellipse cx={184} cy={120} rx={64} ry={22} transform="rotate(32 184 120)" />
            <Ellipse cx={160} cy={72} rx={16} ry={30} transform="rotate(40 160 72)" />
          </G>
        </Drawing>
      </Animated.View>
      <View style={StyleSheet.absoluteFill}>
        <Drawing w={w} h={h}>
          <Path d="M136 24l-8-18M150 24l12-15" stroke="#fbbf24" strokeWidth={7} strokeLinecap="round" />
          <Circle cx={143} cy={38} r={17} fill="#fbbf24" />
          <Ellipse cx={151} cy={74} rx={29} ry={27} fill="#f9a825" />
          <Rect x={34} y={112} width={80} height={54} rx={23} fill="#ff9a2e" />
          <Path d="M46 158 36 184l34-20Z" fill="#ff9a2e" />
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

const styles = StyleSheet.create({
  // As a list: React Native misreads a text with fractions.
  wings: { ...StyleSheet.absoluteFill, transformOrigin: ['54.7%', '48.4%', 0] },
});
