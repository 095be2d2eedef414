import { Dimensions, Platform, useWindowDimensions } from 'react-native';
import { create } from 'zustand';
import { onSignOut } from '@/core/session';

/** From this window width on, a list stands beside the open screen. */
const WIDE_MIN = 640;

/** A phone that is turned in a call stays one: its tabs would be built anew, and lose their places. */
const isWide = (width: number) => width >= WIDE_MIN && (Platform.OS === 'web' || bigScreenNow());

export const useWide = () => isWide(useWindowDimensions().width);
export const isWideNow = () => isWide(Dimensions.get('window').width);

/** The whole screen counts, so a tablet stays one when the app has only half of it. */
export function bigScreenNow() {
  const { width, height } = Dimensions.get('screen');
  return Math.min(width, height) >= 600;
}

export const isTablet = bigScreenNow();

/** How wide the left pane is in a window of this width. */
export const paneWidth = (window: number) =>
  Math.round(Math.min(420, Math.max(window < 720 ? 300 : 320, 0.36 * window)));

/** How far the user's text size enlarges the labels of a tab bar: five of them fit into this width as they are. */
export const largestLabels = (window: number) => Math.max(1, Math.min(1.3, window / 280));

/** In a wide window, rows and buttons stay short enough to be taken in at a glance, in the middle. */
export const column = { width: '100%', maxWidth: 680, marginLeft: 'auto', marginRight: 'auto' } as const;

/**
 * The same for a screen that has the whole window and holds a list below other things. The list spans the window, so
 * that it scrolls wherever the finger or the mouse is; only its rows keep to the column.
 */
export function useColumn(width: number, inset: number) {
  const window = useWindowDimensions();
  const side = inset + Math.max(0, (window.width - width) / 2);
  return {
    column: { flex: 1, paddingLeft: side, paddingRight: side },
    list: { flex: 1, marginLeft: -side, marginRight: -side },
    rows: { paddingLeft: side, paddingRight: side },
  } as const;
}

export type PaneTab = 'chats' | 'groups' | 'friends' | 'settings';

/** The tab that the left pane shows. */
export const usePaneTab = create<{ tab: PaneTab; set: (tab: PaneTab) => void }>()((set) => ({
  tab: 'chats',
  set: (tab) => set({ tab }),
}));

/** How high the tip is that stands on the tab bar, if one does: lists end above it, as does what floats over them. */
export const useTabTip = create<{ height: number }>()(() => ({ height: 0 }));

onSignOut(() => usePaneTab.setState({ tab: 'chats' }));
