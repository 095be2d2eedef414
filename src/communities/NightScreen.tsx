import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useContentInStyle } from '@/ui/flight/flightStyles';
import { NightSky } from '@/ui/sky/NightSky';
import { type NightTab, NightTabBar } from './NightTabBar';

type Props = {
  /** Which place of the tab bar this is; without one, there is no bar. */
  tab?: NightTab;
  /** How many fireflies wander over the sky. */
  flies?: number;
  children: ReactNode;
};

/** The sky, and before it a screen. Whoever flies here sees the stars come to rest, and the screen come in. */
export function NightScreen({ tab, flies = 1, children }: Props) {
  const coming = useContentInStyle();
  return (
    <View style={styles.fill}>
      <NightSky flies={flies} />
      <Animated.View style={[styles.fill, coming]}>
        <View style={styles.fill}>{children}</View>
        {tab && <NightTabBar active={tab} />}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
