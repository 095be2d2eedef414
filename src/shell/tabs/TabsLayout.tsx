import { useNavigation, useRoute, useSegments } from 'expo-router';
import { Tabs } from 'expo-router/js-tabs';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { tabsBack } from '@/platform/tabsBack';
import { useHomeAwayStyle } from '@/ui/flight/flightStyles';
import { type PaneTab, usePaneTab, useWide } from '@/ui/layout';
import { onlyInFront } from '@/ui/Reachable';
import { useTheme } from '@/ui/theme';
import { EmptyPane } from './EmptyPane';
import { TabButtons } from './TabButtons';
import { TAB_KEYS, TABS } from './tabs';

/** On a wide window the tabs stand in the left pane, and here is only what to do with them. */
export function TabsLayout() {
  const awayStyle = useHomeAwayStyle();
  return (
    <Animated.View style={[styles.fill, awayStyle]}>
      <TabOfLink />
      {useWide() ? <EmptyPane /> : <PhoneTabs />}
    </Animated.View>
  );
}

const isPlace = (segment: string) => !segment.startsWith('(');

type NestedParams = { screen?: string; params?: object };

/**
 * A link to a tab, or to a page that belongs to it, chooses that tab, also while the left pane shows the tabs. It's then
 * forgotten, or the tabs of a window that narrows later would open where the link led, and not where the user is. It
 * stands by itself: it's drawn again for every other address, and the tabs aren't.
 */
function TabOfLink() {
  const navigation = useNavigation<{ setParams: (params: NestedParams) => void }>();
  const { params } = useRoute() as { params?: NestedParams };
  const [first] = useState<string | undefined>(useSegments().find(isPlace));
  const wanted = params ? params.screen : first;
  useEffect(() => {
    const tab = TAB_KEYS.find((key) => key === wanted);
    if (!tab) return;
    usePaneTab.getState().set(tab);
    if (params) navigation.setParams({ screen: undefined, params: undefined });
  }, [wanted, params, navigation]);
  return null;
}

function PhoneTabs() {
  const { c } = useTheme();
  return (
    <Tabs
      backBehavior={tabsBack}
      initialRouteName={usePaneTab.getState().tab}
      screenLayout={onlyInFront}
      screenOptions={{ headerShown: false, animation: 'shift', sceneStyle: { backgroundColor: c.bg } }}
      tabBar={(props) => <TabBar {...props} />}
    >
      {TABS.map(({ key, label }) => (
        <Tabs.Screen key={key} name={key} options={{ title: label }} />
      ))}
    </Tabs>
  );
}

type TabBarProps = Parameters<NonNullable<Parameters<typeof Tabs>[0]['tabBar']>>[0];

function TabBar({ state, navigation }: TabBarProps) {
  const active = state.routes[state.index]?.name as PaneTab;
  // The phone's back button and links change tabs too.
  useEffect(() => usePaneTab.getState().set(active), [active]);
  return (
    <TabButtons
      names={state.routes.map(({ name }) => name)}
      active={active}
      onSelect={(key) => {
        const route = state.routes.find(({ name }) => name === key);
        if (!route) return;
        const event = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
        if (key !== active && !event.defaultPrevented) navigation.navigate(key);
      }}
    />
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
