import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCx } from '@/core/stores/constellations';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { Text } from '@/ui/controls';
import { Layer } from '@/ui/layers';
import { N } from '@/ui/night/palette';
import { ThemeOverride } from '@/ui/theme';

/** What `cxSay` tells, above sheets too. By day it's seen as well: one may be removed from a constellation there. */
export const NightToast = () => (
  <ThemeOverride mode="night">
    <Layer level="toast">
      <Toast />
    </Layer>
  </ThemeOverride>
);

/** The place is there before something stands in it, so that screen readers hear what comes. */
function Toast() {
  const toast = useCx((s) => s.toast);
  const { bottom } = useSafeAreaInsets();
  // It tells why something that was typed is refused, too.
  const keyboard = useKeyboardHeight();
  return (
    <View
      accessibilityLiveRegion="polite"
      pointerEvents="none"
      style={[styles.place, { bottom: bottom + keyboard + 110 }]}
    >
      {toast !== null && (
        <Animated.View entering={FadeIn.duration(160)} exiting={FadeOut.duration(160)} style={styles.toast}>
          <Text size={14} weight="medium" style={styles.text}>
            {toast}
          </Text>
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 24, right: 24, alignItems: 'center' },
  toast: {
    maxWidth: '100%',
    paddingHorizontal: 18,
    paddingVertical: 12,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.raised,
    boxShadow: '0 10px 30px rgba(0,0,0,0.45)',
  },
  text: { textAlign: 'center' },
});
