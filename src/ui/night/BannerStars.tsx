/*
 * Lays three small dots over the parent, placed by the id and the width and coloured from the
 * theme of `color`. The layer takes no touches and is hidden from screen readers, so what lies
 * beneath stays usable.
 */
import { StyleSheet, View } from 'react-native';
import { hexA } from '@/rules';
import { themeOf } from './palette';
import { starPlaces } from './starPlaces';

/** Three stars that glow on a constellation's banner. */
export function BannerStars({ id, color, width }: { id: string; color: string; width: number }) {
  const { glow, star } = themeOf(color);
  // Each place is merged before the dot's width and height, so those two hold whatever the place
  // contains.
  const [first, second, third] = starPlaces(id, width);
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      <View style={[styles.star, first, { width: 3, height: 3, backgroundColor: glow }]} />
      <View style={[styles.star, second, { width: 2, height: 2, backgroundColor: star }]} />
      <View
        style={[
          styles.star,
          third,
          { width: 4, height: 4, backgroundColor: glow, boxShadow: `0 0 10px 3px ${hexA(glow, 0.45)}` },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  star: { position: 'absolute', borderRadius: 2 },
});
