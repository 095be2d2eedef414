import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useContentInStyle } from '@/ui/flight/flightStyles';
import { isComingIn } from '@/ui/flight/values';
import { N } from '@/ui/night/palette';
import { NightSky } from '@/ui/sky/NightSky';
import { type NightTab, NightTabBar } from './NightTabBar';

type Props = {
  /** Which place of the tab bar this is; without one, there is no bar. */
  tab?: NightTab;
  /** How many fireflies wander over the sky. */
  flies?: number;
  /** The screen has a ground of its own. Its hundred stars are drawn only if a flight shows them first. */
  covered?: boolean;
  children: ReactNode;
};

/** The sky, and before it a screen. Whoever flies here sees the stars come to rest, and the screen come in. */
export function NightScreen({ tab, flies = 1, covered = false, children }: Props) {
  const [comesIn] = useState(isComingIn);
  const coming = useContentInStyle();
  return (
    <View style={[styles.fill, styles.ground]}>
      {(comesIn || !covered) && <NightSky flies={flies} />}
      <Animated.View style={[styles.fill, coming]}>
        <View style={styles.fill}>{children}</View>
        {tab && <NightTabBar active={tab} />}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, ground: { backgroundColor: N.bg } });
