/*
 * Draws a fixed row with a lock icon, the given name behind an @, and a line saying that it is
 * permanent; it takes no input and keeps no state, and its colours follow the theme.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

export function Username({ name }: { name: string }) {
  const { c } = useTheme();
  return (
    <View style={[styles.box, { backgroundColor: c.surface }]}>
      <Icon name="lock" size={18} color={c.muted} />
      <View style={styles.texts}>
        <Text weight="bold">@{name}</Text>
        <Text size={13} tone="muted">
          Usernames are permanent
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderRadius: 12, marginTop: 8 },
  texts: { flex: 1, gap: 2 },
});
