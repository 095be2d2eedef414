import { router, usePathname } from 'expo-router';
import { requestSearchFocus } from '@/chats/search/searchFocus';
import { openNewChat, openTab } from '@/navigation';
import { BottomSheet } from '@/ui/BottomSheet';
import { backOr } from '@/ui/backOr';
import { flyHome, useNight } from '@/ui/flight/flight';
import { isFromLink } from '@/ui/front';
import { useKeyCommand } from '@/ui/keyCommands';
import { backFromLayers, useCovered } from '@/ui/layers';
import { isWideNow, usePaneTab } from '@/ui/layout';
import { useShortcutSheet } from '@/ui/shortcutSheet';
import { leaveForms } from '@/ui/unsavedForms';
import { Shortcuts } from './Shortcuts';

const EVERYWHERE = -1;
const ABOVE_SCREENS = 10;

/** The shortcuts that work all over the app, and the sheet that lists them. */
export function KeyShortcuts() {
  const path = usePathname();
  const covered = useCovered();
  const open = useShortcutSheet((s) => s.open);
  const inCall = path === '/call' || /^\/(live|incoming)\//.test(path);
  // What lies above the screens wants an answer first.
  const free = !inCall && !covered;

  useKeyCommand('quick', goSearch, free, EVERYWHERE);
  // A chat is searched on its own.
  useKeyCommand('find', goSearch, free && !path.startsWith('/chat/'), EVERYWHERE);
  useKeyCommand('newMessage', newMessage, free && path !== '/new-chat', EVERYWHERE);
  useKeyCommand('shortcuts', () => useShortcutSheet.setState({ open: !open }), true, EVERYWHERE);
  useKeyCommand('escape', leaveScreen, free && !staysOnEscape(path), EVERYWHERE);
  useKeyCommand('escape', backFromLayers, covered, ABOVE_SCREENS);

  const close = () => useShortcutSheet.setState({ open: false });
  return (
    open && (
      <BottomSheet label="Keyboard shortcuts" onClose={close}>
        <Shortcuts onClose={close} />
      </BottomSheet>
    )
  );
}

/** Chats and the night side have uses of their own for the key. */
const staysOnEscape = (path: string) =>
  path === '/' || path === '/chats' || path.startsWith('/constellations') || path.startsWith('/chat/');

function leaveScreen() {
  if (router.canGoBack()) router.back();
}

/** Does it on the chat side, and flies there first if need be. */
function atHome(act: () => void) {
  if (useNight.getState().phase === 'night') flyHome(act, { quick: true });
  else act();
}

const goSearch = () =>
  atHome(() => {
    if (isWideNow()) {
      // What a link has opened lies over the chats.
      if (isFromLink()) backOr('/');
      usePaneTab.getState().set('chats');
      requestSearchFocus();
    } else {
      leaveForms('', () => {
        openTab('chats');
        requestSearchFocus();
      });
    }
  });

const newMessage = () => atHome(openNewChat);
