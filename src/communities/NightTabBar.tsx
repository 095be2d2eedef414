/*
 * Draws the bar at the foot of a night screen: the way home, then three tabs. Which tab looks
 * chosen comes from the caller alone, while the path only decides whether a press on
 * Constellations still has somewhere to go. The numbers come from stores, so the bar follows them
 * without its screen handing anything down. The way home is built apart from the tabs, since it
 * answers to two gestures, a press that flies home and one that opens the chats in the dock.
 */
import { usePathname } from 'expo-router';
import { type ReactNode, useEffect } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { haptic } from '@/core/device/haptic';
import { useSession } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { startCommunity, useCommunity } from '@/core/stores/inbox';
import { useUnreadTotal } from '@/core/stores/useUnreadTotal';
import { openConstellations, openInbox, openNightYou } from '@/navigation';
import { hexA, plural } from '@/rules';
import { DockButton, Text } from '@/ui/controls';
import { flyHome } from '@/ui/flight/flight';
import { largestLabels } from '@/ui/layout';
import { CountBadge } from '@/ui/night/CountBadge';
import { Face } from '@/ui/night/Face';
import { GalaxyIcon, Glyph, HomeGlyph } from '@/ui/night/glyphs';
import { N, NIGHT_TAB_HEIGHT } from '@/ui/night/palette';
import { useSeen } from '@/ui/useWhileSeen';
import { openDmDock, useDock } from './dock/dock';
import { VoiceBar } from './voice/VoiceBar';

export { NIGHT_TAB_HEIGHT };

export type NightTab = 'constellations' | 'mentions' | 'you';

/** Below the first screens of the night side, with the way home at its beginning. */
export function NightTabBar({ active }: { active: NightTab }) {
  const { bottom } = useSafeAreaInsets();
  // The Constellations tab ignores a press only if it's active and the path is exactly this one.
  // On a longer path the comparison fails, so a press there still opens the dashboard.
  const atDashboard = useSeen(usePathname() === '/constellations');
  const user = useSession((s) => s.user);
  const counts = useCommunity((s) => s.inbox);
  const mentions = useCx((s) => s.mentionsUnread);
  // Mentions stand in until the inbox has counts: without counts and with 3 mentions it's 3. The
  // object is tested, not its number, so a loaded inbox with `all` at 0 shows 0 and doesn't fall
  // back to the mentions.
  const waiting = useSeen(counts ? counts.all : mentions);
  // Handed over as it is, so what it returns becomes the effect's cleanup. The empty list ties it
  // to the mounting of each bar, not to a change of tab.
  useEffect(startCommunity, []);

  // Colours the icons only. The words below them get the same distinction from the tone in
  // `Label`.
  const inkOf = (tab: NightTab) => (tab === active ? N.amber : N.ink2);
  // Makes the handler for a tab. `isThere` is fixed when the bar renders, and a press on the place
  // one is at does nothing, not even a haptic tick.
  const go = (isThere: boolean, open: () => void) => () => {
    if (isThere) return;
    haptic.select();
    open();
  };
  return (
    <View style={styles.bar}>
      <VoiceBar />
      <View style={[styles.row, { paddingBottom: Math.max(bottom, 10) + 2 }]}>
        {/* The way home stands among the tabs, but isn't one of them. */}
        <View role="tablist" aria-label="Constellations" {...{ 'aria-owns': TABS.map(idOf).join(' ') }} />
        <Home />
        <Item
          tab="constellations"
          label="Constellations"
          on={active === 'constellations'}
          onPress={go(active === 'constellations' && atDashboard, openConstellations)}
        >
          <GalaxyIcon size={24} color={inkOf('constellations')} />
        </Item>
        <Item
          tab="mentions"
          label="Inbox"
          name={waiting > 0 ? `Inbox, ${waiting} new` : 'Inbox'}
          on={active === 'mentions'}
          onPress={go(active === 'mentions', openInbox)}
        >
          <Glyph name="inbox" size={24} color={inkOf('mentions')} />
          <CountBadge mention count={waiting} style={styles.count} />
        </Item>
        <Item tab="you" label="You" on={active === 'you'} onPress={go(active === 'you', openNightYou)}>
          {user && (
            <Face me user={user} size={24} ring={active === 'you' ? `0 0 0 2px ${N.amber}` : undefined} />
          )}
        </Item>
      </View>
    </View>
  );
}

/** The way back to the chats, which also open over the night side. */
function Home() {
  // Counts chats, not what waits in the inbox, so this badge and the one on the Inbox tab can
  // differ.
  const unread = useUnreadTotal();
  // Home is never the active tab. Its grip and its label light up while a chat stands in the dock
  // instead.
  const isOpen = useDock((s) => s.dm !== null);
  // Both handlers are wrapped so that no event arrives as an argument: `flyHome` can be given a
  // function, as the You screen does with the settings.
  return (
    <DockButton
      accessibilityLabel={`Home, back to Quivel${unread > 0 ? `, ${plural(unread, 'unread chat')}` : ''}`}
      accessibilityHint="Swipe up or hold for your Quivel chats"
      dockLabel="Your Quivel chats"
      onDock={() => openDmDock()}
      onPress={() => flyHome()}
      style={[styles.item, styles.home]}
    >
      <View style={[styles.grip, isOpen && styles.open]} />
      <HomeGlyph />
      <Label on={isOpen} text="Home" />
      <CountBadge count={unread} style={styles.homeCount} />
    </DockButton>
  );
}

/**
 * The tablist is an empty element beside the tabs, and names them through these ids. A tab missing
 * here would still be drawn, but wouldn't belong to the list for a screen reader.
 */
const TABS: NightTab[] = ['constellations', 'mentions', 'you'];

/**
 * The tablist and `Item` must both build the id here, or the link between them breaks: 'mentions'
 * gives night-tab-mentions in both places.
 */
const idOf = (tab: NightTab) => `night-tab-${tab}`;

type ItemProps = {
  tab: NightTab;
  label: string;
  /** What a screen reader says, if more than the label. */
  name?: string;
  on: boolean;
  onPress: () => void;
  children: ReactNode;
};

/**
 * The default of `name` reads `label`, which therefore has to come before it in the pattern. With
 * 3 waiting, the Inbox is read out as "Inbox, 3 new", while the word below the icon stays "Inbox".
 */
const Item = ({ tab, label, name = label, on, onPress, children }: ItemProps) => (
  <Pressable
    nativeID={idOf(tab)}
    accessibilityRole="tab"
    accessibilityLabel={name}
    aria-selected={on}
    onPress={onPress}
    style={styles.item}
  >
    <View>{children}</View>
    <Label on={on} text={label} />
  </Pressable>
);

function Label({ on, text }: { on: boolean; text: string }) {
  // Read by a hook, so that the limit on enlarged text follows when the window is turned or
  // resized.
  const { width } = useWindowDimensions();
  return (
    <Text
      size={11}
      weight={on ? 'bold' : 'medium'}
      numberOfLines={1}
      maxFontSizeMultiplier={largestLabels(width)}
      tone={on ? 'accent' : 'ink2'}
    >
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  bar: { borderTopWidth: 1, borderTopColor: N.line2, backgroundColor: hexA(N.bg, 0.95) },
  row: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    flexDirection: 'row',
    paddingTop: 6,
    paddingHorizontal: 6,
  },
  // A longer label gets more room.
  item: {
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 0,
    minHeight: 50,
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 3,
  },
  home: { gap: 2 },
  grip: { width: 18, height: 3, borderRadius: 2, backgroundColor: N.edge2 },
  open: { backgroundColor: N.amber },
  // Not by percent: a phone takes those of the room that the icon could have.
  count: { position: 'absolute', left: 18, top: -4 },
  homeCount: { position: 'absolute', left: '50%', marginLeft: 6, top: 4 },
});
