/*
 * Draws the raised button that leads from the tabs to the constellations. A press opens the place
 * last visited, passing the middle of the pill as the point to start from, and the dock gesture
 * opens the home dock instead. The number of unread mentions decides the spoken label, the
 * strength of the glow, and whether a badge or a pulsing star sits on the pill.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { openHomeDock } from '@/communities/homeDock/homeDock';
import { useCx } from '@/core/stores/constellations';
import { lastCxPlace, loadCxPlace } from '@/core/stores/cxPlace';
import { loadNight } from '@/loaders';
import { openPlace } from '@/navigation';
import { placeOf } from '@/platform/placeOf';
import { plural, shortCount } from '@/rules';
import { DockButton, Text } from '@/ui/controls';
import { useNight } from '@/ui/flight/flight';
import { loadAhead } from '@/ui/Later';
import { largestLabels } from '@/ui/layout';
import { between, useSwings } from '@/ui/loop';
import { GalaxyIcon } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { useTheme } from '@/ui/theme';

/** The way to the communities, between the tabs. */
export function ConstellationsTab() {
  const { c, dark } = useTheme();
  const mentions = useCx((s) => s.mentionsUnread);
  const { width } = useWindowDimensions();
  const pill = useRef<View>(null);
  // fly() reads the last place without waiting for it, so loading starts as soon as the button is
  // mounted.
  useEffect(() => {
    loadCxPlace();
  }, []);

  async function fly() {
    // Read before the measuring below, so the place is the one that was current at the tap.
    const place = lastCxPlace();
    // The ref is null once the button has been unmounted, and then there is nothing to measure.
    if (!pill.current) return;
    const { x, y, w, h } = await placeOf(pill.current);
    // A second tap would open every screen twice.
    if (useNight.getState().phase !== 'home') return;
    // A pill at 160, 700 that measures 52 by 32 gives the point 186, 716. A width of 0 means no
    // usable measurement, so no point is passed.
    openPlace(place, w > 0 ? { x: x + w / 2, y: y + h / 2 } : undefined);
  }

  // The dark theme puts dark-on-orange colours from the night palette on the pill. The light theme
  // uses a dark brown fill with an amber icon.
  const [fill, ink] = dark ? [N.orange, N.orangeInk] : ['#24170F', N.amber];
  return (
    <DockButton
      accessibilityLabel={
        mentions ? `Constellations, ${plural(mentions, 'mention')} of you` : 'Constellations'
      }
      accessibilityHint="Swipe up or hold for your constellations and pinned nebulas"
      dockLabel="Nebula dock"
      onPressIn={() => loadAhead(loadNight)}
      onDock={openHomeDock}
      onPress={fly}
      style={styles.tab}
    >
      <View
        ref={pill}
        style={[
          styles.pill,
          { backgroundColor: fill, boxShadow: `0 0 14px 2px rgba(244,122,31,${mentions ? 0.45 : 0.35})` },
        ]}
      >
        <GalaxyIcon size={24} color={ink} />
        {mentions > 0 ? (
          <View style={[styles.badge, { borderColor: c.navBg }]}>
            <Text size={11} weight="bold" allowFontScaling={false} style={styles.count}>
              @{shortCount(mentions, 9)}
            </Text>
          </View>
        ) : (
          <Star />
        )}
      </View>
      <Text size={11} weight="bold" numberOfLines={1} maxFontSizeMultiplier={largestLabels(width)}>
        Constellations
      </Text>
    </DockButton>
  );
}

/**
 * Made once outside the component, so every render hands useSwings the same keyframes.
 */
const brighten = between({ opacity: 0 }, { opacity: 1 });

/** A dot whose glow swells and shrinks. */
function Star() {
  // Only the opacity of the larger glow swings. The dot beneath keeps its own small, steady one.
  const swelling = useSwings({ keyframes: brighten, duration: 1200 });
  return (
    <View style={styles.star}>
      <Animated.View style={[styles.glow, swelling]} />
    </View>
  );
}

/**
 * The glow has opacity 0 at rest and the animated style comes after it, so it shows only while the
 * animation sets a higher value.
 */
const styles = StyleSheet.create({
  tab: { minHeight: 52, alignItems: 'center', gap: 4, paddingHorizontal: 2 },
  pill: { width: 52, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  badge: {
    position: 'absolute',
    top: -7,
    right: -9,
    borderWidth: 2,
    borderRadius: 11,
    paddingHorizontal: 5,
    backgroundColor: N.violet,
  },
  count: { color: N.violetInk, lineHeight: 16 },
  star: {
    position: 'absolute',
    top: 0,
    right: 1,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: N.amber,
    boxShadow: '0 0 6px 1px rgba(255,179,71,0.45)',
  },
  glow: {
    ...StyleSheet.absoluteFill,
    borderRadius: 4,
    opacity: 0,
    boxShadow: '0 0 14px 4px rgba(255,179,71,0.8)',
  },
});
