/*
 * Shows a closing message for 1.6 seconds and then calls `onOver`. Unmounting earlier clears the
 * timer, so nothing is called afterwards.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

const SHOWN_MS = 1600;

export function AllSet({ onOver }: { onOver: () => void }) {
  const { c } = useTheme();
  // Reaches the newest `onOver` from an effect that runs only on mounting: a parent that renders
  // again neither starts the time anew nor has an outdated function called.
  const end = useEffectEvent(onOver);
  useEffect(() => {
    const timer = setTimeout(() => end(), SHOWN_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View accessibilityLiveRegion="polite" style={styles.centre}>
      <View style={[styles.dot, { backgroundColor: c.accent, boxShadow: `0 0 26px 12px ${c.glow}` }]} />
      <Text display size={28} style={styles.text}>
        You’re all set. Have fun!
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 18, paddingVertical: 60 },
  dot: { width: 16, height: 16, borderRadius: 8 },
  text: { textAlign: 'center' },
});
