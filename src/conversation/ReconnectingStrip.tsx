/*
 * Shows a strip with a swinging dot while the store says that there is no connection, but only
 * after a delay. The outer component mounts the inner one when the connection goes and unmounts it
 * when it returns, so nothing the inner hooks hold is carried from one break into the next.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useStore } from '@/core/stores/store';
import { useAfter } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { between, useSwings } from '@/ui/loop';
import { useTheme } from '@/ui/theme';

/** A shorter break goes unmentioned. */
const SHOW_AFTER_MS = 2500;

const NIGHT = { bg: '#241d1a', line: 'rgba(255,255,255,0.07)', dot: '#ffb347', ink: '#c9b8ab' };

const pulse = between({ opacity: 1 }, { opacity: 0.35 });

/** Says that the connection is gone, once it has been for a while. */
export function ReconnectingStrip({ night }: { night?: boolean }) {
  const connected = useStore((s) => s.connected);
  return connected ? null : <Strip night={night} />;
}

/**
 * Its hooks run before the early return, as React needs the same ones on each render: while the
 * strip is still waiting and draws nothing, the swing is already set up.
 */
function Strip({ night }: { night?: boolean }) {
  const { c } = useTheme();
  const late = useAfter(SHOW_AFTER_MS);
  const swings = useSwings({ keyframes: pulse, duration: 800 });
  if (!late) return null;
  const paint = night ? NIGHT : { bg: c.surface, line: c.line, dot: c.accent, ink: c.muted };
  return (
    <View
      accessible
      accessibilityLiveRegion="polite"
      accessibilityLabel="Reconnecting to Quivel"
      style={[styles.strip, { backgroundColor: paint.bg, borderColor: paint.line }]}
    >
      <Animated.View style={[styles.dot, { backgroundColor: paint.dot }, swings]} />
      <Text weight="bold" size={13} style={{ color: paint.ink }}>
        Reconnecting…
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingVertical: 6,
    borderBottomWidth: 1,
  },
  dot: { width: 7, height: 7, borderRadius: 3.5 },
});
