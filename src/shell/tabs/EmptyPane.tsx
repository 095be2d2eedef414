/*
 * Fills the space beside the left pane with an emblem, a greeting and a hint that follows the
 * selected tab.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/ui/controls';
import { Emblem } from '@/ui/Emblem';
import { usePaneTab } from '@/ui/layout';
import { useTheme } from '@/ui/theme';

/**
 * Needs an entry for every PaneTab, since the lookup below has no fallback.
 */
const HINTS = {
  chats: 'Pick a chat to open it here.',
  groups: 'Pick a group to open it here.',
  friends: 'Pick a friend to message them.',
  settings: 'Pick a setting to see it here.',
};

/** Stands beside the left pane while nothing is open. */
export function EmptyPane() {
  const { c } = useTheme();
  // As paddingTop this replaces the 24 from styles.centre at the top edge. It isn't added to it.
  const { top } = useSafeAreaInsets();
  const tab = usePaneTab((s) => s.tab);
  return (
    <View style={[styles.centre, { backgroundColor: c.bg, paddingTop: top }]}>
      <Emblem width={72} />
      <Text display size={24} accessibilityRole="header" style={styles.title}>
        Good to see you. Say hi.
      </Text>
      <Text tone="muted">{HINTS[tab]}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 8 },
  title: { marginTop: 12, textAlign: 'center' },
});
