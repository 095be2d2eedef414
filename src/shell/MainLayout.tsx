import { Stack, usePathname } from 'expo-router';
import { type ComponentProps, type ReactElement, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { WithCallStrip } from '@/calls/WithCallStrip';
import { useCx } from '@/core/stores/constellations';
import { useHomeAwayStyle } from '@/ui/flight/flightStyles';
import { useWide } from '@/ui/layout';
import { onlyInFront, Reachable } from '@/ui/Reachable';
import { ThemeOverride, useTheme } from '@/ui/theme';
import { Overlays } from './Overlays';
import { startServices } from './services';
import { LeftPane } from './tabs/LeftPane';

type Presentation = Exclude<
  ComponentProps<typeof Stack>['screenOptions'],
  undefined | ((...args: never) => unknown)
>;

/** Everything that a signed-in user sees. */
export function MainLayout() {
  const { c } = useTheme();
  const wide = useWide();
  const path = usePathname();
  const awayStyle = useHomeAwayStyle();
  useEffect(startServices, []);

  // On the night side there is no pane, nor beside what is opened from there.
  const isNight = useCx((s) => s.front) || path === '/constellations' || path.startsWith('/constellations/');
  const hidesPane = path === '/call' || isNight;
  return (
    <>
      <WithCallStrip>
        <View style={[styles.row, { backgroundColor: c.bg }]}>
          {wide && (
            <Animated.View style={[awayStyle, hidesPane && styles.hidden]}>
              <Reachable when={!hidesPane} style={styles.screens}>
                <LeftPane />
              </Reachable>
            </Animated.View>
          )}
          <View style={styles.screens}>
            <Stack
              screenLayout={asDarkAsBefore}
              screenOptions={({ route }) => ({
                headerShown: false,
                animation: wide ? 'fade' : 'slide_from_right',
                contentStyle: { backgroundColor: c.bg },
                ...(wide && route.name === 'chat/[id]' && { animation: 'none' }),
                ...presentations[route.name],
              })}
            />
          </View>
        </View>
      </WithCallStrip>
      <Overlays />
    </>
  );
}

const asDarkAsBefore = ({ children }: { children: ReactElement }) => (
  <AsDarkAsBefore>{onlyInFront({ children })}</AsDarkAsBefore>
);

/** What is opened from the night side isn't suddenly bright. */
function AsDarkAsBefore({ children }: { children: ReactElement }) {
  const [fromNight] = useState(() => useCx.getState().front);
  return <ThemeOverride mode={fromNight ? 'night' : undefined}>{children}</ThemeOverride>;
}

const fadeOver = (backgroundColor: string): Presentation => ({
  animation: 'fade',
  contentStyle: { backgroundColor },
});

const overlaid: Presentation = {
  presentation: 'transparentModal',
  contentStyle: { backgroundColor: 'transparent' },
};

/** The screens that don't open like all others. */
const presentations: Record<string, Presentation> = {
  'profile/[id]': { ...overlaid, animation: 'slide_from_bottom' },
  call: fadeOver('#120D0B'),
  'live/[id]': fadeOver('#120D0B'),
  year: fadeOver('#1A1030'),
  constellations: { ...overlaid, animation: 'none', gestureEnabled: false },
};

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row' },
  screens: { flex: 1 },
  hidden: { display: 'none' },
});
