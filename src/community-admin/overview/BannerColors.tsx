/*
 * Offers the banner colors as radio buttons and saves the pressed one without a draft or a Save
 * button. Which one is marked depends on c.color alone, so the mark moves when a changed
 * constellation is passed in.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { cx } from '@/core/api';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { constellationAt } from '@/core/stores/constellationDetails';
import { runDetail } from '@/core/stores/runDetail';
import { change } from '@/core/unsaved';
import { byPress } from '@/platform/buttons';
import { CONSTELLATION_COLORS, CONSTELLATION_THEME } from '@/rules';
import { N } from '@/ui/night/palette';
import { Section } from '../kit/Section';

/** Saved at once. */
export function BannerColors({ c }: { c: ConstellationDetail }) {
  return (
    <Section oneOf title="Banner color">
      <View {...byPress} style={styles.row}>
        {CONSTELLATION_COLORS.map((color) => {
          // The banner color fills the swatch; the glow is its dot, and also its border when
          // chosen. The border is there in both states, so choosing moves nothing.
          const { name, banner, glow } = CONSTELLATION_THEME[color];
          return (
            <Pressable
              key={color}
              accessibilityRole="radio"
              accessibilityLabel={name}
              aria-checked={color === c.color}
              onPress={() => {
                haptic.select();
                // Looked up by id when pressed, so the change starts from the constellation as it
                // is then, not from the c of this render.
                runDetail(change(constellationAt(c.id), { color }, () => cx.update(c.id, { color })));
              }}
              style={({ pressed }) => [
                styles.swatch,
                { backgroundColor: banner, borderColor: color === c.color ? glow : N.line2 },
                pressed && { opacity: 0.8 },
              ]}
            >
              <View style={[styles.dot, { backgroundColor: glow }]} />
            </Pressable>
          );
        })}
      </View>
    </Section>
  );
}

/**
 * Swatches share the row evenly, but stop growing at 72 on a wide screen.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  swatch: {
    flex: 1,
    maxWidth: 72,
    height: 48,
    borderRadius: 14,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
