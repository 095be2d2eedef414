import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { useSteady } from '@/core/useSteady';
import { Text } from '@/ui/controls';
import { Layer } from '@/ui/layers';
import { Shield } from '@/ui/Settled';
import { call } from '@/ui/theme';
import { isShown, useCall } from './engine/useCall';
import { useNoticeTop } from './freeTop';
import { IncomingCard } from './IncomingCard';

/** The call that rings for me, and what the call engine has to say, above every screen. */
export function CallOverlay() {
  const incoming = useCall((s) => s.incoming);
  const toast = useCall((s) => s.toast);
  return (
    <>
      {incoming && <IncomingCard key={incoming.call.id} incoming={incoming} />}
      <Layer level="callToast">
        <Toast text={toast} />
        <AfterCall />
      </Layer>
    </>
  );
}

/**
 * At the window's top: further down it would cover a chat's newest message, to which a call that ends leads back. The
 * place is there before something stands in it, so that screen readers hear what comes.
 */
function Toast({ text }: { text: string | null }) {
  const top = useNoticeTop(text);
  return (
    <View accessibilityLiveRegion="polite" pointerEvents="none" style={[styles.place, { top }]}>
      {text && (
        <Animated.View entering={FadeIn.duration(160)} exiting={FadeOut.duration(160)} style={styles.toast}>
          <Text size={14} weight="medium" style={styles.text}>
            {text}
          </Text>
        </Animated.View>
      )}
    </View>
  );
}

const LATE_MS = 700;

/**
 * Takes the presses that were still meant for a call that has just ended, as when both hang up at once: beneath the
 * button lies the chat's microphone, which would record whatever is said then.
 */
function AfterCall() {
  const isThere = useCall((s) => isShown(s) || s.incoming !== null);
  const wasThere = useSteady(isThere, LATE_MS);
  return !isThere && wasThere && <Shield />;
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 24, right: 24, alignItems: 'center' },
  toast: {
    maxWidth: '100%',
    backgroundColor: call.panel,
    borderRadius: 20,
    paddingHorizontal: 18,
    paddingVertical: 12,
    boxShadow: '0 6px 20px rgba(0,0,0,0.35)',
  },
  text: { color: call.ink, textAlign: 'center', lineHeight: 20 },
});
