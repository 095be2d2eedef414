import { StyleSheet, View } from 'react-native';
import { useStore } from '@/core/stores/store';
import { useAfter } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

/** A shorter break goes unmentioned. */
const PATIENCE_MS = 2500;

/** What stands above the list of chats, if there is anything to say. */
export function Banners() {
  const connected = useStore((s) => s.connected);
  return connected ? null : <Connecting />;
}

function Connecting() {
  const { c } = useTheme();
  if (!useAfter(PATIENCE_MS)) return null;
  return (
    <View aria-live="polite" style={[styles.banner, { backgroundColor: c.surface }]}>
      <Icon name="refresh" size={18} color={c.muted} />
      <Text size={14} tone="muted">
        Connecting to Quivel…
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    marginHorizontal: 16,
    marginTop: 8,
    padding: 12,
    borderRadius: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
});
