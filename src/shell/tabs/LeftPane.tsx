/*
 * Shows the selected tab's screen above the tab buttons, with the selection read from and written
 * to usePaneTab. Each screen has its own error boundary, so one that fails leaves the others and
 * the buttons usable.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ErrorBoundary } from '@/ui/ErrorBoundary';
import { paneWidth, usePaneTab } from '@/ui/layout';
import { Reachable } from '@/ui/Reachable';
import { useTheme } from '@/ui/theme';
import { TabButtons } from './TabButtons';
import { TAB_KEYS, TABS } from './tabs';

/** The tabs beside the open screen. All of them stay mounted, and keep their place and what is typed in them. */
export function LeftPane() {
  const { c } = useTheme();
  const { width } = useWindowDimensions();
  const { tab, set } = usePaneTab();
  return (
    <View style={[styles.pane, { width: paneWidth(width), backgroundColor: c.bg, borderColor: c.line }]}>
      {TABS.map(({ key, Screen }) => (
        <Reachable key={key} when={key === tab} style={key === tab ? styles.shown : styles.hidden}>
          <ErrorBoundary bg={c.bg}>
            <Screen />
          </ErrorBoundary>
        </Reachable>
      ))}
      <TabButtons names={TAB_KEYS} active={tab} onSelect={set} />
    </View>
  );
}

/**
 * A hidden tab takes no room, so the shown one gets all the height above the buttons.
 */
const styles = StyleSheet.create({
  pane: { flex: 1, borderRightWidth: 1 },
  shown: { flex: 1 },
  hidden: { display: 'none' },
});
