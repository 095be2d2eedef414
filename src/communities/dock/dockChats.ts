/*
 * Picks and orders the chats that the dock lists, and narrows that list by a filter and a search
 * in the titles.
 */
import type { Conversation } from '@/core/records';
import { isMutedNow } from '@/core/serverTime';
import { sortedChats } from '@/core/stores/chats';
import { chatTitle, isClosed } from '@/rules';

/** The chats of the dock: pinned ones first, then whatever is newest. */
export const dockChats = (conversations: Record<string, Conversation>): Conversation[] =>
  sortedChats(conversations)
    .filter((chat) => !isClosed(chat))
    .sort((a, b) => Number(Boolean(b.pinnedAt)) - Number(Boolean(a.pinnedAt)));

/** Marked as unread: it isn't muted. */
export const isLoud = (chat: Conversation): boolean => chat.unreadCount > 0 && !isMutedNow(chat);

export type Filter = 'all' | 'unread' | 'dms' | 'groups';

/**
 * Unread here includes muted chats, unlike isLoud, which leaves them out.
 */
const PASSES: Record<Filter, (chat: Conversation) => boolean> = {
  all: () => true,
  unread: ({ unreadCount }) => unreadCount > 0,
  dms: ({ kind }) => kind === 'dm',
  groups: ({ kind }) => kind === 'group',
};

export function findChats(chats: readonly Conversation[], filter: Filter, search: string): Conversation[] {
  // Case and outer blanks don't matter: " THEO " finds "Theo". A search of nothing but blanks
  // matches each title, so the filter alone decides.
  const wanted = search.trim().toLowerCase();
  return chats.filter((chat) => PASSES[filter](chat) && chatTitle(chat).toLowerCase().includes(wanted));
}
