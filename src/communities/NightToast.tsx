import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCall } from '@/calls/engine/useCall';
import { useNoticeTop } from '@/calls/freeTop';
import { usePatience } from '@/core/patience';
import { useCx } from '@/core/stores/constellations';
import { useStore } from '@/core/stores/store';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { useWindowSize } from '@/platform/windowSize';
import { useSheetTop } from '@/ui/BottomSheet';
import { Text } from '@/ui/controls';
import { Layer, useCovered } from '@/ui/layers';
import { N } from '@/ui/night/palette';
import { ThemeOverride } from '@/ui/theme';

/**
 * What `cxSay` tells, or that something takes a moment, above sheets too. By day it's seen as well: one may be removed from
 * a constellation there.
 */
export const NightToast = () => (
  <ThemeOverride mode="night">
    <Layer level="toast">
      <Toast />
    </Layer>
  </ThemeOverride>
);

/** The place is there before something stands in it, so that screen readers hear what comes. */
function Toast() {
  const toast = useTold();
  const { bottom } = useSafeAreaInsets();
  const keyboard = useKeyboardHeight();
  const top = useNoticeTop(toast);
  const spot = useSpotAside(top);
  // It stays where it came, also once the sheet has closed.
  const [held, setHeld] = useState({ toast, spot });
  if (held.toast !== toast) setHeld({ toast, spot: toast === null ? held.spot : spot });
  // A chat came on screen meanwhile.
  else if (toast !== null && held.spot === null && spot !== null) setHeld({ toast, spot });
  return (
    <View
      accessibilityLiveRegion="polite"
      pointerEvents="none"
      style={[
        styles.place,
        held.spot === 'top' ? { top } : (held.spot ?? { bottom: bottom + keyboard + 110 }),
      ]}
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

function useTold(): string | null {
  const said = useCx((s) => s.toast);
  const isWaiting = usePatience((s) => s.waiting > 0);
  // What the call says stands at the same place.
  const isFree = useCall((s) => s.toast === null);
  return said ?? (isWaiting && isFree ? 'One moment…' : null);
}

/**
 * Where it covers neither a chat's newest message, nor the title and the field of what it tells about: above the sheet,
 * or at the window's top.
 */
function useSpotAside(top: number): 'top' | { bottom: number } | null {
  const { height } = useWindowSize();
  const sheetTop = useSheetTop((s) => s.top);
  const isCovered = useCovered();
  const hasKeyboard = useKeyboardHeight() > 0;
  const isInChat = useStore((s) => s.viewing !== null);
  if (isCovered && sheetTop !== null && sheetTop > top + TALLEST) return { bottom: height - sheetTop + GAP };
  return isCovered || hasKeyboard || isInChat ? 'top' : null;
}

const GAP = 8;
/** With two lines. */
const TALLEST = 72;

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
