/*
 * Fills its parent with a dark ground, stars and, unless it is still, a few wandering fireflies,
 * all hidden from screen readers and deaf to touches.
 */
import { StyleSheet, View } from 'react-native';
import { Soon } from '../Soon';
import { StarField } from './StarField';
import { WanderingFireflies } from './WanderingFireflies';

type Props = {
  /**
   * With 0 there are none; above five adds no more.
   */
  flies?: number;
  /** Stars alone. */
  still?: boolean;
};

/** What lies behind the night side's screens. */
export function NightSky({ flies = 3, still }: Props) {
  return (
    <View aria-hidden pointerEvents="none" style={styles.sky}>
      <StarField />
      {flies > 0 && !still && (
        <Soon>
          <WanderingFireflies count={flies} />
        </Soon>
      )}
    </View>
  );
}

/**
 * Clips a firefly whose round leads past the edge.
 */
const styles = StyleSheet.create({
  sky: { ...StyleSheet.absoluteFill, backgroundColor: '#120c0a', overflow: 'hidden' },
});
