import { StyleSheet, View } from 'react-native';
import Svg, { Circle, G, Line } from '@/platform/svg';
import { type SkyEntry, starChartFor } from '@/rules/starChart';

type Props = {
  id: string;
  /** What goes on in each nebula. */
  sky?: SkyEntry[] | null;
  color: string;
  width?: number;
  height?: number;
};

/** The constellation's own figure of stars, in its parent's top right corner. */
export function StarChart({ id, sky, color, width = 150, height = 96 }: Props) {
  const chart = starChartFor(id, sky ?? []);
  const stars = chart.stars.map((star) => ({ ...star, x: star.x * width, y: star.y * height }));
  return (
    <View aria-hidden pointerEvents="none" style={styles.chart}>
      <Svg width={width} height={height}>
        {chart.links.map(([a, b]) => (
          <Line
            key={`${a}-${b}`}
            x1={stars[a]?.x}
            y1={stars[a]?.y}
            x2={stars[b]?.x}
            y2={stars[b]?.y}
            stroke={color}
            strokeOpacity={0.32}
            strokeWidth={1.2}
          />
        ))}
        {stars.map(({ x, y, big, bright }) => {
          const r = big ? 3.4 : 2.2;
          return (
            <G key={`${x},${y}`}>
              {(big || bright) && (
                <Circle cx={x} cy={y} r={r * 3.2} fill={color} fillOpacity={bright ? 0.28 : 0.16} />
              )}
              <Circle cx={x} cy={y} r={r} fill={bright ? '#ffd27a' : color} />
            </G>
          );
        })}
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  chart: { position: 'absolute', top: 4, right: 4 },
});
