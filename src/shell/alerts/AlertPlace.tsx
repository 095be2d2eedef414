import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Layer, type Level } from '@/ui/layers';

/**
 * The top of the window, above the screens. It is there before something stands in it, so that screen readers hear
 * what comes, and afterwards, so that it can leave in its own time.
 */
export function AlertPlace({ level, children }: { level: Level; children?: ReactNode }) {
  const { top } = useSafeAreaInsets();
  return (
    <Layer level={level}>
      <View
        accessibilityLiveRegion="polite"
        pointerEvents="box-none"
        style={[styles.place, { paddingTop: top + 8 }]}
      >
        {children}
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  place: { width: '100%', maxWidth: 480, alignSelf: 'center', paddingHorizontal: 10 },
});
