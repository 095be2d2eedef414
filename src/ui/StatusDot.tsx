import { useEffect, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import type { PresenceStatus } from '@/core/records';
import { useTheme } from './theme';

type Props = {
  status: PresenceStatus;
  size?: number;
  /** The colour of what lies beneath, which keeps the dot apart from it. */
  ring?: string;
  /** On their phone. */
  mobile?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Says by its shape as well as by its colour how somebody is there. It hops when that changes. */
export function StatusDot({ status, size = 12, ring, mobile, style }: Props) {
  const { c } = useTheme();
  const hop = useHop(`${status} ${mobile ?? false}`);
  const gap = ring ?? c.bg;
  const color = { online: c.online, away: c.away, dnd: c.dnd, offline: c.faint }[status] ?? c.faint;

  if (mobile && status !== 'offline') {
    const width = Math.round(0.78 * size);
    const height = Math.round(1.18 * size);
    const screen = { left: 0.18 * width, right: 0.18 * width, top: 0.14 * height, bottom: 0.26 * height };
    return (
      <Animated.View
        style={[
          { width, height, borderRadius: 3, backgroundColor: color, boxShadow: `0 0 0 2px ${gap}` },
          style,
          styles.phone,
          hop,
        ]}
      >
        <View style={[styles.screen, screen, { backgroundColor: gap }]} />
      </Animated.View>
    );
  }
  return (
    <Animated.View
      style={[
        styles.dot,
        { width: size, height: size, borderRadius: size / 2, boxShadow: `0 0 0 2.5px ${gap}` },
        status in SHAPES
          ? { backgroundColor: color }
          : { backgroundColor: gap, borderWidth: Math.max(2, 0.22 * size), borderColor: c.faint },
        style,
        hop,
      ]}
    >
      {SHAPES[status]?.(size, gap)}
    </Animated.View>
  );
}

/** What is laid over the coloured disc; somebody who is offline has a hollow ring instead. */
const SHAPES: { [Status in PresenceStatus]?: (size: number, gap: string) => React.ReactNode } = {
  online: () => null,
  away: (size, gap) => (
    <View
      style={{
        position: 'absolute',
        top: -0.12 * size,
        left: -0.12 * size,
        width: 0.7 * size,
        height: 0.7 * size,
        borderRadius: size,
        backgroundColor: gap,
      }}
    />
  ),
  dnd: (size, gap) => (
    <View
      style={{ width: 0.55 * size, height: Math.max(2, 0.16 * size), borderRadius: 1, backgroundColor: gap }}
    />
  ),
};

function useHop(look: string) {
  const scale = useSharedValue(1);
  const last = useRef(look);
  useEffect(() => {
    if (last.current === look) return;
    last.current = look;
    scale.set(0.4);
    scale.set(withSpring(1, { stiffness: 470, damping: 29, mass: 1 }));
  }, [look, scale]);
  return useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
}

const styles = StyleSheet.create({
  dot: { alignItems: 'center', justifyContent: 'center' },
  phone: { bottom: -2 },
  screen: { position: 'absolute', borderRadius: 1 },
});
