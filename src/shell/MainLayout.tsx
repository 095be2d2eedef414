import { type ReactElement, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { WithCallStrip } from '@/calls/WithCallStrip';
import { useCx } from '@/core/stores/constellations';
import { Stack } from '@/platform/Stack';
import type { StackOptions } from '@/platform/stackOptions';
import { Covered, type Place } from '@/ui/Covered';
import { useHomeAwayStyle } from '@/ui/flight/flightStyles';
import { useIsWithin } from '@/ui/front';
import { paneWidth, useWide } from '@/ui/layout';
import { inFrontBeside, Reachable } from '@/ui/Reachable';
import { ThemeOverride, useTheme } from '@/ui/theme';
import { LeftPane } from './tabs/LeftPane';

type Presentation = Omit<StackOptions, 'headerShown'>;

/** A signed-in user's screens, but for those that a link opens. */
export function MainLayout() {
  const { c } = useTheme();
  const wide = useWide();
  const isCall = useIsWithin('/call');
  const isAtNight = useIsWithin('/constellations');
  const awayStyle = useHomeAwayStyle();

  const isNight = useCx((s) => s.front) || isAtNight;
  const hidesPane = isCall || isNight;
  return (
    <WithCallStrip>
      <View style={[styles.fill, { backgroundColor: c.bg }]}>
        {wide && (
          <Animated.View
            pointerEvents={hidesPane ? 'none' : 'auto'}
            style={[styles.pane, awayStyle, isCall && styles.hidden]}
          >
            <Reachable when={!hidesPane} style={styles.fill}>
              <LeftPane />
            </Reachable>
          </Animated.View>
        )}
        <View style={styles.fill}>
          <Stack
            screenLayout={inPlace}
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
  );
}

const inPlace = ({ children, ...place }: Place & { children: ReactElement }) => (
  <InPlace name={place.route.name}>
    <Covered {...place} isSheet={isSheet}>
      {inFrontBeside({ children })}
    </Covered>
  </InPlace>
);

/** The night lies over everything, but one sees through it on the way home. */
const isSheet = (name: string) => presentations[name]?.presentation === 'transparentModal';

/**
 * Screens leave room for the left pane, which lies above them all: so it can fly. The night side and what is opened
 * from there have the whole window, and are equally dark.
 */
function InPlace({ name, children }: { name: string; children: ReactElement }) {
  const { width } = useWindowDimensions();
  const [openedAtNight] = useState(() => useCx.getState().front);
  const isAtNight = useCx((s) => s.front) && openedAtNight;
  const isWhole = !useWide() || isAtNight || name === 'call' || name === 'constellations';
  return (
    <ThemeOverride mode={isAtNight ? 'night' : undefined}>
      <View style={[styles.fill, !isWhole && [styles.beside, { marginLeft: paneWidth(width) }]]}>
        {children}
      </View>
    </ThemeOverride>
  );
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
  constellations: { ...overlaid, animation: 'none' },
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // A browser's window can turn as narrow as the pane at once: without any width, lists lose their places.
  beside: { minWidth: 320 },
  pane: { position: 'absolute', top: 0, bottom: 0, left: 0, zIndex: 1 },
  hidden: { display: 'none' },
});
