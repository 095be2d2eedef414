import { usePathname } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { CallStrip } from './CallStrip';
import { useCall } from './engine/useCall';
import { useScreens } from './freeTop';

/** A call that runs stays in view, above the screens, wherever its own screen isn't. */
export function WithCallStrip({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const isInCall = useCall((s) => s.call !== null);
  const hasOwnScreen = useHasOwnScreen();
  const strip = isInCall && !hasOwnScreen;
  return (
    <View style={styles.fill}>
      {strip && <CallStrip />}
      <SafeAreaInsetsContext.Provider value={strip ? { ...insets, top: 0 } : insets}>
        <View
          onLayout={({ nativeEvent }) => useScreens.setState({ top: nativeEvent.layout.y })}
          style={styles.fill}
        >
          {children}
        </View>
      </SafeAreaInsetsContext.Provider>
    </View>
  );
}

function useHasOwnScreen() {
  const path = usePathname();
  const isVoice = useCall((s) => s.voice !== null);
  const isAtNight = path === '/constellations' || path.startsWith('/constellations/');
  return path === '/call' || (isVoice && isAtNight);
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
