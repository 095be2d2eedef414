/*
 * Draws the tab bar from a list of names, the active one and a callback, and leaves the switching
 * itself to whoever renders it. Labels and icons come from TABS, and the numbers on the badges
 * from useTabCounts. When constellations are available, a tip is added above the bar, their button
 * goes in before Settings, and the tabs' pills and labels get smaller to make room.
 */
import { Fragment } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DockTip } from '@/communities/homeDock/DockTip';
import { useCxAvailable } from '@/core/stores/constellations';
import { shortCount } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { largestLabels, type PaneTab } from '@/ui/layout';
import { dangerInk, useHighContrast, useTheme } from '@/ui/theme';
import { ConstellationsTab } from './ConstellationsTab';
import { TABS, useTabCounts } from './tabs';

/**
 * Each tab's nativeID and the tablist's aria-owns must both come from here, or the tablist would
 * point to elements that don't exist.
 */
const idOf = (key: PaneTab) => `tab-${key}`;

/**
 * The names are plain strings because the phone's bar passes its route names. Their order is the
 * order on screen.
 */
type Props = { names: readonly string[]; active: string; onSelect: (key: PaneTab) => void };

/** The bar of tabs, below the screen on a phone and below the left pane on a wide window. */
export function TabButtons(bar: Props) {
  const hasConstellations = useCxAvailable();
  return (
    <View>
      {/* Beside the bar: within it, a phone would place the tip without counting the bar's padding, over the tabs. */}
      {hasConstellations && <DockTip />}
      <Bar {...bar} />
    </View>
  );
}

function Bar({ names, active, onSelect }: Props) {
  const theme = useTheme();
  const { c } = theme;
  // White on the badge by default. High contrast takes an ink worked out from the theme instead.
  const countInk = useHighContrast() ? dangerInk(theme) : '#FFFFFF';
  const { bottom } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const counts = useTabCounts();
  /** Their button takes its room from the tabs. */
  const hasConstellations = useCxAvailable();
  // A name without an entry in TABS is dropped: chats, other, friends gives two tabs. The same
  // list feeds aria-owns, so that never names a dropped one.
  const tabs = names.flatMap((name) => TABS.find(({ key }) => key === name) ?? []);
  return (
    <View style={[styles.bar, { backgroundColor: c.navBg, paddingBottom: bottom + 8 }]}>
      {/* The constellations' button stands among the tabs, but isn't one of them. */}
      <View role="tablist" {...{ 'aria-owns': tabs.map(({ key }) => idOf(key)).join(' ') }} />
      {tabs.map(({ key, label, icon }) => {
        const selected = key === active;
        // At 0 there is no badge, and the spoken label is the bare name. The label speaks the full
        // count, while the badge shows the shortened one.
        const count = counts[key];
        const ink = selected ? c.ink : c.muted;
        // The fragment carries the key because Settings may bring the constellations' button
        // along. That button hangs on the Settings tab, so a bar without Settings wouldn't show
        // it.
        return (
          <Fragment key={key}>
            {key === 'settings' && hasConstellations && <ConstellationsTab />}
            <Pressable
              nativeID={idOf(key)}
              accessibilityRole="tab"
              accessibilityLabel={count > 0 ? `${label}, ${count} new` : label}
              aria-selected={selected}
              onPress={() => onSelect(key)}
              style={styles.tab}
            >
              <View
                style={[
                  styles.pill,
                  hasConstellations && styles.narrow,
                  selected && { backgroundColor: c.accentSoft },
                ]}
              >
                <Icon name={icon} size={24} color={ink} />
                {count > 0 && (
                  <View
                    style={[styles.badge, hasConstellations && styles.nearer, { backgroundColor: c.dnd }]}
                  >
                    <Text
                      size={11}
                      weight="bold"
                      allowFontScaling={false}
                      style={[styles.count, { color: countInk }]}
                    >
                      {shortCount(count)}
                    </Text>
                  </View>
                )}
              </View>
              <Text
                size={hasConstellations ? 11 : 12}
                weight={selected ? 'bold' : 'medium'}
                numberOfLines={1}
                maxFontSizeMultiplier={largestLabels(width)}
                style={{ color: ink }}
              >
                {label}
              </Text>
            </Pressable>
          </Fragment>
        );
      })}
    </View>
  );
}

/**
 * The badge starts 4 past the middle of the pill in both sizes: 36 in a pill of 64, and 32 in one
 * of 56. With an icon 24 wide it covers the icon's last 8 points. Change `narrow` and `nearer`
 * together to keep that.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', paddingTop: 8, paddingHorizontal: 4 },
  // A longer label gets more room.
  tab: { flexGrow: 1, flexShrink: 1, minWidth: 0, minHeight: 52, alignItems: 'center', gap: 4 },
  pill: { width: 64, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  narrow: { width: 56, maxWidth: '100%' },
  badge: {
    position: 'absolute',
    top: -2,
    left: 36,
    minWidth: 18,
    height: 18,
    borderRadius: 9,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  nearer: { left: 32 },
  count: { lineHeight: 18 },
});
