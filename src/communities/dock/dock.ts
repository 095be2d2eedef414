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
  /** Somebody is writing an answer in that banner, and it stays. */
  answering: boolean;
  /** The newest message that came from elsewhere meanwhile, and shows afterwards. */
  nextPeek: Message | null;
  /** What stood there long enough to be read, of the chats that are still unread. */
  told: Message[];
  /** Somebody is being picked to write to. */
  picking: boolean;
  /** Groups that no banner tells of until they are read. */
  hushed: string[];
  /** A lively group would lie over it all the time. */
  isWatching: boolean;
};

const closed = { dm: null, mini: null, peek: null, answering: false, nextPeek: null, picking: false };
const initial: DockState = { ...closed, fromTab: true, minis: [], told: [], hushed: [], isWatching: false };

const MOST_MINIS = 3;

export const useDock = create<DockState>()(() => initial);

onSignOut(() => useDock.setState(initial));

export function openDmDock(fromTab = true): void {
  haptic.light();
  useDock.setState({ dm: isWideNow() ? 'popover' : 'peek', fromTab });
}

export const closeDock = (): void => useDock.setState({ dm: null });

/** Nothing of it is left open for the next visit to the night side. */
export const leaveDock = (): void => useDock.setState(closed);

/** Opens a chat over the night side. */
export function openMini(chatId: string): void {
  useDock.setState(({ minis }) => ({
    minis: [chatId, ...minis.filter((id) => id !== chatId)].slice(0, MOST_MINIS),
    mini: chatId,
    dm: null,
  }));
  dropPeek();
}

/** Takes the banner away. What came while an answer was written in it shows now, unless it's on screen anyway. */
export const dropPeek = (): void =>
  useDock.setState(({ nextPeek, mini }) => ({
    peek: nextPeek?.conversationId === mini ? null : nextPeek,
    answering: false,
    nextPeek: null,
  }));

/** Whoever left the banner with nothing written there is done with it. */
export function endAnswer(): void {
  if (useDock.getState().nextPeek) dropPeek();
  else useDock.setState({ answering: false });
}

/** From here on, a banner tells once of a group. Answers how to end that. */
export function startFilm(): () => void {
  useDock.setState({ isWatching: true });
  return () => useDock.setState({ isWatching: false, hushed: [] });
}
