import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/ui/controls';
import { Layer } from '@/ui/layers';
import { call } from '@/ui/theme';
import { useCall } from './engine/useCall';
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
      </Layer>
    </>
  );
}

/** The place is there before something stands in it, so that screen readers hear what comes. */
function Toast({ text }: { text: string | null }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      accessibilityLiveRegion="polite"
      pointerEvents="none"
      style={[styles.place, { bottom: bottom + 96 }]}
    >
      {text && (
        <View style={styles.toast}>
          <Text size={14} weight="medium" style={styles.text}>
            {text}
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 24, right: 24, alignItems: 'center' },
  toast: {
    backgroundColor: call.panel,
    borderRadius: 20,
    paddingHorizontal: 18,
    paddingVertical: 12,
    boxShadow: '0 6px 20px rgba(0,0,0,0.35)',
  },
  text: { color: call.ink, textAlign: 'center', lineHeight: 20 },
});
