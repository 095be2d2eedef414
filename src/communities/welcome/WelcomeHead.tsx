/*
 * Draws the top of the welcome: the banner, the constellation's icon over its lower edge, and a
 * row of marks for the steps. The sheet passes the place and the count on each render, so the
 * marks follow when a step goes away.
 */
import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { accentOf, hexA } from '@/rules';
import { BannerArt } from '@/ui/night/BannerArt';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { N } from '@/ui/night/palette';

/**
 * Step counts from 1, unlike the index in the sheet.
 */
type Props = { c: ConstellationDetail; step: number; steps: number };

/** The constellation's colours, and how far I am. */
export function WelcomeHead({ c, step, steps }: Props) {
  const { color } = accentOf(c);
  // At step 2 of 3, the first two marks are coloured and the second is also the wide one. A single
  // step gets no marks, as there is no way to show.
  return (
    <View style={styles.head}>
      <View aria-hidden style={styles.art}>
        <BannerArt c={c} width={600} height={120} />
      </View>
      <ConstellationIcon
        c={c}
        size={56}
        radius={18}
        border={N.card}
        style={[styles.icon, { boxShadow: `0 0 24px ${hexA(color, 0.45)}` }]}
      />
      {steps > 1 && (
        <View accessible role="img" accessibilityLabel={`Step ${step} of ${steps}`} style={styles.marks}>
          {Array.from({ length: steps }, (_, at) => (
            <View
              // biome-ignore lint/suspicious/noArrayIndexKey: a mark is its place
              key={at}
              style={[
                styles.mark,
                at === step - 1 && styles.current,
                { backgroundColor: at < step ? color : 'rgba(255,255,255,0.25)' },
              ]}
            />
          ))}
        </View>
      )}
    </View>
  );
}

/**
 * The icon hangs 24 below the head. It stands outside the art, whose hidden overflow trims the
 * wide banner and would cut the icon off too.
 */
const styles = StyleSheet.create({
  head: { height: 120 },
  art: { height: 120, alignItems: 'center', overflow: 'hidden' },
  icon: { position: 'absolute', left: 20, bottom: -24 },
  marks: { position: 'absolute', top: 14, right: 16, flexDirection: 'row', gap: 6 },
  mark: { width: 8, height: 8, borderRadius: 4 },
  current: { width: 26 },
});
