import { create } from 'zustand';
import { haptic } from '@/core/device/haptic';
import type { Message } from '@/core/records';
import { onSignOut } from '@/core/session';
import { isWideNow } from '@/ui/layout';

type DockState = {
  /** How the direct chats and groups are listed over the night side: a few heads, all of them, or beside the strip. */
  dm: 'peek' | 'full' | 'popover' | null;
  /** The heads float above the tab bar, else above the window's edge. */
  fromTab: boolean;
  /** The chats that were opened here last, newest first. */
  minis: string[];
  /** The chat that is open here. */
  mini: string | null;
  /** The message that a banner tells of. */
  peek: Message | null;
  /** Somebody is being picked to write to. */
  picking: boolean;
};

const initial: DockState = { dm: null, fromTab: true, minis: [], mini: null, peek: null, picking: false };

const MOST_MINIS = 3;

export const useDock = create<DockState>()(() => initial);

onSignOut(() => useDock.setState(initial));

export function openDmDock(fromTab = true): void {
  haptic.light();
  useDock.setState({ dm: isWideNow() ? 'popover' : 'peek', fromTab });
}

export const closeDock = (): void => useDock.setState({ dm: null });

/** Opens a chat over the night side. */
export function openMini(chatId: string): void {
  useDock.setState(({ minis }) => ({
    minis: [chatId, ...minis.filter((id) => id !== chatId)].slice(0, MOST_MINIS),
    mini: chatId,
    dm: null,
    peek: null,
  }));
}
