import { useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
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
  const look = `${status} ${mobile ?? false}`;
  const Dot = useHasChanged(look) ? Hopping : View;
  const gap = ring ?? c.bg;
  const color = { online: c.online, away: c.away, dnd: c.dnd, offline: c.faint }[status] ?? c.faint;

  if (mobile && status !== 'offline') {
    const width = Math.round(0.78 * size);
    const height = Math.round(1.18 * size);
    const screen = { left: 0.18 * width, right: 0.18 * width, top: 0.14 * height, bottom: 0.26 * height };
    return (
      <Dot
        key={look}
        style={[
          { width, height, borderRadius: 3, backgroundColor: color, boxShadow: `0 0 0 2px ${gap}` },
          style,
          styles.phone,
        ]}
      >
        <View style={[styles.screen, screen, { backgroundColor: gap }]} />
      </Dot>
    );
  }
  return (
    <Dot
      key={look}
      style={[
        styles.dot,
        { width: size, height: size, borderRadius: size / 2, boxShadow: `0 0 0 2.5px ${gap}` },
        status in SHAPES
          ? { backgroundColor: color }
          : { backgroundColor: gap, borderWidth: Math.max(2, 0.22 * size), borderColor: c.faint },
        style,
      ]}
    >
      {SHAPES[status]?.(size, gap)}
    </Dot>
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

/** Most dots never change, and those are drawn much quicker without an animation. */
function useHasChanged(look: string) {
  const [{ last, hasChanged }, set] = useState({ last: look, hasChanged: false });
  if (last !== look) set({ last: look, hasChanged: true });
  return hasChanged;
}

function Hopping({ style, children }: ViewProps) {
  const scale = useSharedValue(0.4);
  useEffect(() => {
    scale.set(withSpring(1, { stiffness: 470, damping: 29, mass: 1 }));
  }, [scale]);
  const hop = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  return <Animated.View style={[style, hop]}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  dot: { alignItems: 'center', justifyContent: 'center' },
  phone: { bottom: -2 },
  screen: { position: 'absolute', borderRadius: 1 },
});
