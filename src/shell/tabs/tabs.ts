/*
 * Defines the four tabs once, for the left pane, the phone's navigator and the tab bar alike, and
 * counts what is new behind each from the shared store.
 */
import type { ComponentType } from 'react';
import { ChatsTab } from '@/chats/ChatsTab';
import { GroupsTab } from '@/chats/groups/GroupsTab';
import { unreadTotal } from '@/core/stores/chatList';
import { useStore } from '@/core/stores/store';
import { FriendsTab } from '@/friends/FriendsTab';
import { SettingsTab } from '@/settings/SettingsTab';
import type { IconName } from '@/ui/Icon';
import type { PaneTab } from '@/ui/layout';

type Tab = { key: PaneTab; label: string; icon: IconName; Screen: ComponentType };

/**
 * The order here is the order on screen. The keys also serve as route names on a phone, so they
 * must match the routes.
 */
export const TABS: readonly Tab[] = [
  { key: 'chats', label: 'Chats', icon: 'chatsLine', Screen: ChatsTab },
  { key: 'groups', label: 'Groups', icon: 'groups', Screen: GroupsTab },
  { key: 'friends', label: 'Friends', icon: 'friends', Screen: FriendsTab },
  { key: 'settings', label: 'Settings', icon: 'gear', Screen: SettingsTab },
];

export const TAB_KEYS = TABS.map(({ key }) => key);

/** How much is new behind each tab. A group counts as a chat too. */
export function useTabCounts(): Record<PaneTab, number> {
  const conversations = useStore((s) => s.conversations);
  const requests = useStore((s) => s.friends.incoming.length);
  const chats = Object.values(conversations);
  // An unread group is passed to both totals, so the two badges must not be added up. Settings
  // stays at 0 and therefore never gets a badge.
  return {
    chats: unreadTotal(chats),
    groups: unreadTotal(chats.filter(({ kind }) => kind === 'group')),
    friends: requests,
    settings: 0,
  };
}
