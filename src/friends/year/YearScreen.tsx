/*
 * Shows the year's recap one card at a time over a dusky sky. The server's answer becomes an array
 * of cards, and the index `at` picks the one on show, fills the progress bar and decides whether a
 * tap leads on or closes. Until the recap is there, a single card holds the waiting text or the
 * problem. The card lets touches through to a pressable that fills the space behind it, so the
 * whole area works as one button.
 */
import { useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { api } from '@/core/api';
import { useServer } from '@/core/serverData';
import { SystemBars } from '@/platform/SystemBars';
import Svg, { LinearGradient, Rect, Stop } from '@/platform/svg';
import { backOr } from '@/ui/backOr';
import { Text } from '@/ui/controls';
import { RiseIn } from '@/ui/motion';
import { StarField } from '@/ui/sky/StarField';
import { WanderingFireflies } from '@/ui/sky/WanderingFireflies';
import { gold, Kicker } from './cardParts';
import { yearCards } from './yearCards';

const close = () => backOr('/settings');

/** My year, told in cards. A tap anywhere leads on. */
export function YearScreen() {
  const insets = useSafeAreaInsets();
  const { data: recap, problem } = useServer(['year'], api.yearInGlow);
  // Counts from 0 and only ever grows; there is no way back to an earlier card.
  const [at, setAt] = useState(0);
  const cards = recap ? yearCards(recap) : [];
  // With five cards this turns true at index 4. Without a recap the length is 0, so 0 >= -1 holds
  // and a tap closes the screen while it loads or after a failure.
  const isLast = at >= cards.length - 1;
  const page = useRef<ScrollView>(null);

  function next() {
    // Stays in range because the pressable calls `next` only when this isn't the last card.
    setAt(at + 1);
    // The scroll view outlives the card, so without this a card would open as far down as the one
    // before it was scrolled.
    page.current?.scrollTo({ y: 0, animated: false });
  }

  // `Dusk` comes before the rest so that it is painted beneath it. `RiseIn` is keyed by the index,
  // which mounts it anew for each card instead of swapping the content inside it.
  return (
    <View style={[styles.screen, { paddingTop: insets.top, paddingBottom: insets.bottom + 12 }]}>
      <SystemBars ink="light" />
      <Dusk />
      <View style={styles.bar}>
        <View aria-hidden style={styles.progress}>
          {cards.map(({ key }, card) => (
            <View key={key} style={[styles.segment, card <= at && styles.seen]} />
          ))}
        </View>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Close"
          hitSlop={8}
          onPress={close}
          style={({ pressed }) => [styles.close, pressed && styles.pressed]}
        >
          <Text size={20} allowFontScaling={false} style={styles.white}>
            ×
          </Text>
        </Pressable>
      </View>
      {/* Large texts, or a phone that is held sideways, leave too little room for some cards. */}
      <ScrollView ref={page} contentContainerStyle={styles.whole}>
        <View accessibilityLiveRegion="polite" pointerEvents="none" style={styles.whole}>
          {recap ? (
            <RiseIn key={at} style={styles.card}>
              {cards[at]}
            </RiseIn>
          ) : (
            <View style={styles.card}>
              <Kicker text="YEAR IN GLOW" />
              <Text display size={22} style={styles.white}>
                {problem ? problem.message : 'Gathering your year…'}
              </Text>
            </View>
          )}
        </View>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Next"
          onPress={isLast ? close : next}
          style={styles.next}
        />
      </ScrollView>
      {recap && (
        <Text size={13} style={styles.hint}>
          {isLast ? 'Tap to close' : 'Tap for more'}
        </Text>
      )}
    </View>
  );
}

/**
 * Stops from top to bottom. The offsets serve as React keys too, so they must differ.
 */
const SKY = [
  ['0', '#1A1030'],
  ['0.5', '#2B1840'],
  ['1', '#5A2A2F'],
] as const;

/**
 * Layers from back to front: gradient, dimmed stars, fireflies. None of them takes touches. The
 * gradient's id and the `url(#dusk)` of the fill have to stay the same.
 */
const Dusk = () => (
  <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
    <Svg width="100%" height="100%">
      <LinearGradient id="dusk" x1="0" y1="0" x2="0" y2="1">
        {SKY.map(([offset, color]) => (
          <Stop key={offset} offset={offset} stopColor={color} />
        ))}
      </LinearGradient>
      <Rect width="100%" height="100%" fill="url(#dusk)" />
    </Svg>
    <View style={styles.stars}>
      <StarField />
    </View>
    <WanderingFireflies />
  </View>
);

/**
 * `whole` grows rather than having a fixed height: a short card fills the screen and can be
 * centred, while a tall one makes the page scroll.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#1A1030', overflow: 'hidden' },
  whole: { flexGrow: 1 },
  /** Faint enough to read the cards over them. */
  stars: { ...StyleSheet.absoluteFill, opacity: 0.5 },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingTop: 10 },
  progress: { flex: 1, flexDirection: 'row', gap: 4 },
  segment: { flex: 1, height: 3, borderRadius: 2, backgroundColor: 'rgba(255,255,255,0.22)' },
  seen: { backgroundColor: gold },
  close: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.12)',
  },
  pressed: { opacity: 0.7 },
  white: { color: '#FFFFFF', textAlign: 'center' },
  card: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 14, paddingHorizontal: 28 },
  /** Beneath the card, so that a screen reader reads the card and not only what a tap does. */
  next: { ...StyleSheet.absoluteFill, zIndex: -1 },
  hint: { color: 'rgba(255,255,255,0.55)', textAlign: 'center' },
});
