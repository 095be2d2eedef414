import type { ReactNode } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { CallStrip } from './CallStrip';

type Props = {
  /** Whether the strip is there. */
  when: boolean;
  /** Where the screens begin below it. */
  onLayout?: (event: LayoutChangeEvent) => void;
  children: ReactNode;
};

/** Screens below the way back to a call, which then also fills the place of the phone's bar above. */
export function UnderStrip({ when, onLayout, children }: Props) {
  const insets = useSafeAreaInsets();
  return (
    <View style={styles.fill}>
      {when && <CallStrip />}
      <SafeAreaInsetsContext.Provider value={when ? { ...insets, top: 0 } : insets}>
        <View onLayout={onLayout} style={styles.fill}>
          {children}
        </View>
      </SafeAreaInsetsContext.Provider>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
