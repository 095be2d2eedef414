import { Redirect, Stack, useNavigation, useRouter } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { useCx, useCxAvailable } from '@/core/stores/constellations';
import { nightGone, nightMounted, registerNightExit, useNight } from '@/ui/flight/flight';
import { useContentInStyle, useNightAwayStyle } from '@/ui/flight/flightStyles';
import { onlyInFront } from '@/ui/Reachable';
import { night, ThemeOverride } from '@/ui/theme';

/** The community side of the app. An address doesn't lead there for those who have none. */
export const NightLayout = () => (useCxAvailable() ? <Night /> : <Redirect href="/chats" />);

function Night() {
  const awayStyle = useNightAwayStyle();
  const inStyle = useContentInStyle();
  useFront();
  return (
    <ThemeOverride mode="night">
      <StatusBar style="light" />
      <Animated.View onLayout={nightMounted} style={[styles.night, awayStyle]}>
        <Animated.View style={[styles.fill, inStyle]}>
          <Stack
            screenLayout={onlyInFront}
            screenOptions={{ headerShown: false, contentStyle: { backgroundColor: night.bg } }}
          />
        </Animated.View>
      </Animated.View>
    </ThemeOverride>
  );
}

function useFront() {
  const router = useRouter();
  const navigation = useNavigation();
  useEffect(() => {
    useCx.setState({ front: true });
    // Opened by a link, the night was never flown into, but the way home is the same.
    if (useNight.getState().phase === 'home') useNight.setState({ phase: 'night' });
    registerNightExit(() => {
      if (navigation.canGoBack()) navigation.goBack();
      else router.replace('/chats');
    });
    return () => {
      useCx.setState({ front: false });
      registerNightExit();
      if (useNight.getState().phase !== 'out') nightGone();
    };
  }, [navigation, router]);
}

const styles = StyleSheet.create({
  night: { flex: 1, backgroundColor: night.bg },
  fill: { flex: 1 },
});
