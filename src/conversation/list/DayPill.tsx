/*
 * Shows the day label of a shared store as a pill floating over the top of the list. It is hidden
 * from screen readers and lets touches through. After the first scroll it stays mounted, and
 * scrolling only fades and shifts it.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { type StoreApi, useStore } from 'zustand';
import { Text } from '@/ui/controls';
import { useReduceMotion } from '@/ui/motion';
import { useTheme } from '@/ui/theme';
import type { ShownDay } from './shownDay';

export function DayPill({ shown }: { shown: StoreApi<ShownDay> }) {
  const { c } = useTheme();
  // Null until the list has been scrolled, so no pill is drawn on opening.
  const label = useStore(shown, (s) => (s.wasScrolled ? s.label : null));
  const visible = useStore(shown, (s) => s.scrolling);
  // With reduced motion the change takes no time, but the pill still comes and goes.
  const still = useReduceMotion((s) => s.on);
  if (label === null) return null;
  return (
    <View aria-hidden pointerEvents="none" style={styles.place}>
      <Animated.View
        entering={FadeIn.duration(200)}
        style={[
          styles.pill,
          { backgroundColor: c.sheet, borderColor: c.line, boxShadow: `0 3px 10px ${c.shadow}` },
          { opacity: visible ? 1 : 0, transform: [{ translateY: visible ? 0 : -4 }] },
          { transitionProperty: ['opacity', 'transform'], transitionDuration: still ? 0 : 200 },
        ]}
      >
        <Text weight="bold" size={12} tone="muted" style={styles.label}>
          {label}
        </Text>
      </Animated.View>
    </View>
  );
}

/**
 * The place spans the full width only to centre the pill.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', top: 8, left: 0, right: 0, alignItems: 'center' },
  pill: { borderWidth: 1, borderRadius: 999, paddingHorizontal: 12, paddingVertical: 5 },
  label: { textTransform: 'uppercase', letterSpacing: 0.6 },
});
