import { Redirect, useNavigation, usePathname, useRouter } from 'expo-router';
import { type ReactElement, useEffect } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { refreshCards, refreshMentionCount, refreshPins } from '@/core/stores/constellationLists';
import { useCx, useCxAvailable } from '@/core/stores/constellations';
import { loadNight } from '@/loaders';
import { Stack } from '@/platform/Stack';
import { SystemBars } from '@/platform/SystemBars';
import type { StackOptions } from '@/platform/stackOptions';
import { Covered, type Place } from '@/ui/Covered';
import { flyHome, nightGone, nightMounted, registerNightExit, useNight } from '@/ui/flight/flight';
import { useNightAwayStyle } from '@/ui/flight/flightStyles';
import { settle } from '@/ui/flight/values';
import { useOnNextScreen } from '@/ui/front';
import { useLater } from '@/ui/Later';
import { useCovered } from '@/ui/layers';
import { useWide } from '@/ui/layout';
import { onlyInFront } from '@/ui/Reachable';
import { night, ThemeOverride } from '@/ui/theme';
import { useBack } from '@/ui/useBack';
import { closeDock } from './dock/dock';
import { useRemoval } from './useRemoval';
import { WithVoiceStrip } from './voice/WithVoiceStrip';
import { WithWayBack } from './WithWayBack';

/** The night side. An address doesn't lead there for those who have none. */
export const NightLayout = () => (useCxAvailable() ? <Night /> : <Redirect href="/chats" />);

/** The screens of the tab bar change like tabs. */
const TABS = ['index', 'mentions', 'you'];

function animationOf(name: string, wide: boolean): StackOptions['animation'] {
  if (TABS.includes(name)) return 'none';
  if (wide) return 'fade';
  return name === 'voice' ? 'slide_from_bottom' : 'slide_from_right';
}

const inPlace = ({ children, ...place }: Place & { children: ReactElement }) => (
  <Covered drawnWhenSeen {...place}>
    {onlyInFront({ children: <WithVoiceStrip name={place.route.name}>{children}</WithVoiceStrip> })}
  </Covered>
);

function Night() {
  const awayStyle = useNightAwayStyle();
  const wide = useWide();
  const { loaded } = useLater(loadNight);
  useFront();
  useWayBack();
  useRemoval();
  return (
    <ThemeOverride mode="night">
      <SystemBars ink="light" />
      <Animated.View onLayout={nightMounted} style={[styles.night, awayStyle]}>
        <Stack
          layout={WithWayBack}
          screenLayout={inPlace}
          screenOptions={({ route }) => ({
            headerShown: false,
            contentStyle: { backgroundColor: night.bg },
            animation: animationOf(route.name, wide),
          })}
        />
      </Animated.View>
      {loaded && <loaded.NightHosts />}
    </ThemeOverride>
  );
}

function useFront() {
  const router = useRouter();
  const navigation = useNavigation();
  useEffect(() => {
    // The chat beneath stays drawn, and its field would keep the phone's keyboard.
    Keyboard.dismiss();
    useCx.setState({ front: true });
    // Opened by a link, the night was never flown into, but the way home is the same.
    if (useNight.getState().phase === 'home') {
      settle('night');
      useNight.setState({ phase: 'night' });
    }
    registerNightExit(() => {
      // A friend's message can be followed from somebody's profile, which lies above the night.
      const { routes, index } = navigation.getState() ?? { routes: [], index: 0 };
      const above = index - routes.findIndex(({ name }) => name === 'constellations');
      if (above > 0) navigation.dispatch({ type: 'POP', payload: { count: above } });
      if (navigation.canGoBack()) navigation.goBack();
      else router.replace('/chats');
    });
    refreshCards();
    refreshPins();
    refreshMentionCount();
    return () => {
      useCx.setState({ front: false, viewing: null });
      registerNightExit();
      if (useNight.getState().phase !== 'out') nightGone();
    };
  }, [navigation, router]);
}

/** From the dashboard, the phone's back button and Escape lead home. Anywhere else, the button leads back one screen. */
function useWayBack() {
  const path = usePathname();
  const covered = useCovered();
  const atStart = path === '/constellations' && !covered;
  useOnNextScreen(closeDock);
  useBack(flyHome, atStart);
}

const styles = StyleSheet.create({ night: { flex: 1, backgroundColor: night.bg } });
