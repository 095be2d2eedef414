import { StyleSheet, View } from 'react-native';
import Svg, { Path } from '@/platform/svg';
import { type SkyEntry, starChartFor } from '@/rules/starChart';
import { ring } from '../drawing';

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
  const stars = chart.stars.map(({ x, y, big, bright }) => {
    const [cx, cy, r] = [x * width, y * height, big ? 3.4 : 2.2];
    return { cx, cy, dot: ring(cx, cy, r), glow: big || bright ? ring(cx, cy, r * 3.2) : '', bright };
  });
  const links = chart.links.map(
    ([a, b]) => `M${stars[a]?.cx} ${stars[a]?.cy}L${stars[b]?.cx} ${stars[b]?.cy}`,
  );
  const drawn = (part: 'dot' | 'glow', isBright: boolean) =>
    stars.map((star) => (star.bright === isBright ? star[part] : '')).join('');
  // Not a shape for each star: every card has a chart, and a phone takes its time for each.
  const layers = [
    { d: drawn('glow', false), fillOpacity: 0.16 },
    { d: drawn('glow', true), fillOpacity: 0.28 },
    { d: drawn('dot', false) },
    { d: drawn('dot', true), fill: BRIGHT },
  ];
  return (
    <View aria-hidden pointerEvents="none" style={styles.chart}>
      <Svg width={width} height={height} fill={color}>
        <Path d={links.join('')} stroke={color} strokeOpacity={0.32} strokeWidth={1.2} />
        {layers.map((layer) => layer.d && <Path key={layer.d} {...layer} />)}
      </Svg>
    </View>
  );
}

const BRIGHT = '#ffd27a';

const styles = StyleSheet.create({
  chart: { position: 'absolute', top: 4, right: 4 },
});
