/*
 * Holds together everything about my chats that lies over the night side: sheets, popover, mini
 * chat, picker and banner. All of them stay mounted and decide from the shared dock store whether
 * to show. `dm` in that store has one value at a time, so the heads, the full list and the popover
 * exclude each other.
 */
import { useEffect } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useWindowSize } from '@/platform/windowSize';
import { flyHome } from '@/ui/flight/flight';
import { InlineSheet } from '@/ui/night/InlineSheet';
import { NightModal } from '@/ui/night/NightModal';
import { NIGHT_TAB_HEIGHT } from '@/ui/night/palette';
import { ThemeOverride, useTheme } from '@/ui/theme';
import { AllChats } from './AllChats';
import { ChatHeads } from './ChatHeads';
import { DmPopover } from './DmPopover';
import { closeDock, leaveDock, useDock } from './dock';
import { MiniChat } from './MiniChat';
import { NewMessagePicker } from './NewMessagePicker';
import { PeekBanner } from './PeekBanner';
import { startPeeks } from './peeks';

/** My direct chats and groups, over the night side and as dark as the chats. */
export function DmDock() {
  // Peeks run for as long as the dock is mounted, and `leaveDock` is returned as the cleanup, not
  // called here.
  useEffect(() => {
    startPeeks();
    return leaveDock;
  }, []);
  return (
    <ThemeOverride mode="dark">
      <HeadsSheet />
      <AllChatsSheet />
      <DmPopover />
      <MiniChat />
      <NewMessagePicker />
      <PeekBanner />
    </ThemeOverride>
  );
}

function HeadsSheet() {
  const open = useDock((s) => s.dm === 'peek');
  const fromTab = useDock((s) => s.fromTab);
  const insets = useSafeAreaInsets();
  const { width, height } = useWindowSize();
  // The height of the tab bar with at least 10 below it: an inset of 34 adds 34, an inset of 0
  // adds 10.
  const tabs = NIGHT_TAB_HEIGHT + Math.max(insets.bottom, 10);
  function close(press?: GestureResponderEvent) {
    closeDock();
    // "Home", in the dimmed tab bar, still leads home.
    const { pageX = width, pageY = 0 } = press?.nativeEvent ?? {};
    // "Home" is taken to be the first fifth of the width: below 80 in a window 400 wide. A close
    // without a press falls back to the right edge and the top, which fails both tests, so it
    // never leads home.
    if (fromTab && pageX < width / 5 && pageY > height - tabs) flyHome();
  }
  // Pulling up changes `dm` from "peek" to "full", which closes this sheet and opens the full one
  // in the same step. Opened from the tab, it floats 10 above the bar instead of covering it.
  return (
    <InlineSheet
      float
      open={open}
      onClose={close}
      onPullUp={() => useDock.setState({ dm: 'full' })}
      bottom={fromTab ? tabs + 10 : insets.bottom + 12}
      backdrop="rgba(0,0,0,0.25)"
    >
      <ChatHeads />
    </InlineSheet>
  );
}

/**
 * Reads its colours below `ThemeOverride`, and so gets the dark ones. Called in `DmDock` itself,
 * `useTheme` would still give the theme outside.
 */
function AllChatsSheet() {
  const { c } = useTheme();
  const open = useDock((s) => s.dm === 'full');
  return (
    <NightModal
      visible={open}
      onClose={closeDock}
      mode="dark"
      top={64}
      bg={c.bg}
      edge={c.line}
      padded={false}
      accessibilityLabel="All chats"
    >
      <AllChats />
    </NightModal>
  );
}
