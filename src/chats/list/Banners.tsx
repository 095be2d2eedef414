import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/core/stores/chats';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

const PATIENCE_MS = 2500;

/** What stands above the list of chats, if there is anything to say. */
export function Banners() {
  const connecting = useConnecting();
  return connecting && <Connecting />;
}

/** True once the connection has been away for a while without a break. */
function useConnecting(): boolean {
  const connected = useStore((s) => s.connected);
  const [late, setLate] = useState(false);
  useEffect(() => {
    if (connected) return;
    const timer = setTimeout(() => setLate(true), PATIENCE_MS);
    return () => {
      clearTimeout(timer);
      setLate(false);
    };
  }, [connected]);
  return late;
}

function Connecting() {
  const { c } = useTheme();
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
