import { api } from '../api';
import type { ApiResult } from '../http';
import { keepSame } from '../keepSame';
import { keptFresh } from '../oneAtATime';
import type { NoticeItem, Presence } from '../records';
import { onSignOut } from '../session';
import { askAfterChanges, withUnsaved } from '../unsaved';
import { refreshAccount, refreshMe } from './account';
import { hasStayed, setConversations } from './chats';
import { reloadLatest } from './history';
import { friendPlace, putMyStatus, rememberPeople } from './people';
import type { StoreState } from './slice';
import { useStore } from './store';

const MAX_FETCHES = 3;
const FETCH_AGAIN_MS = 1000;

/**
 * Fetches what belongs into one part of the store. When that part changed meanwhile, by a live event or by the
 * user, the answer may be older than the change and would undo it, so it's fetched again.
 */
async function fetchFor<T>(
  part: keyof StoreState,
  fetch: () => Promise<ApiResult<T>>,
  current: () => boolean,
): Promise<T | null> {
  for (let fetches = 1; ; fetches++) {
    const before = useStore.getState()[part];
    const result = await askAfterChanges(fetch);
    if (!result.ok || !current()) return null;
    if (useStore.getState()[part] === before || fetches === MAX_FETCHES) return result.data;
  }
}

export const refreshConversations = keptFresh(async (current) => {
  for (let fetches = 1; ; fetches++) {
    const before = useStore.getState().conversations;
    const result = await askAfterChanges(api.listConversations);
    if (!result.ok || !current()) return false;
    const now = useStore.getState().conversations;
    const changed = Object.keys({ ...before, ...now }).filter((id) => now[id] !== before[id]);
    if (changed.length > 0 && fetches < MAX_FETCHES) continue;
    // In a busy hour there is always one that has just changed: it stays as it is until a later answer.
    const fetched = result.data.filter(({ id }) => !changed.includes(id));
    setConversations([...fetched, ...changed.flatMap((id) => now[id] ?? [])]);
    // Whoever is brought into a group during its call isn't told of that.
    const isNewcomer = fetched.some((chat) => !hasStayed(now[chat.id], chat));
    if (isNewcomer && useStore.getState().synced.conversations) refreshCalls();
    useStore.setState(({ synced }) => ({ synced: { ...synced, conversations: true } }));
    if (changed.length > 0) setTimeout(refreshConversations, FETCH_AGAIN_MS);
    return true;
  }
});

export const refreshFriends = keptFresh(async (current) => {
  const before = useStore.getState().presence;
  const lists = await fetchFor('friends', api.listFriends, current);
  if (!lists) return false;
  useStore.setState((state) => {
    const presence: Record<string, Presence> = { ...state.presence };
    // Of those who aren't friends any more, nothing is heard: they would seem to be there for good.
    const ids = new Set(lists.friends.map(({ id }) => id));
    for (const { id } of state.friends.friends) if (!ids.has(id)) delete presence[id];
    for (const friend of lists.friends) {
      // What came live meanwhile is newer.
      const isOlder = presence[friend.id] === before[friend.id];
      if (friend.presence && isOlder) presence[friend.id] = friend.presence;
    }
    const friends = lists.friends.map((friend) => withUnsaved(friendPlace(friend.id).key, friend));
    return {
      friends: keepSame(state.friends, { ...lists, friends }),
      presence: keepSame(state.presence, presence),
      synced: { ...state.synced, friends: true },
    };
  });
  rememberPeople([...lists.friends, ...lists.incoming, ...lists.outgoing]);
  return true;
});

export const refreshStatus = keptFresh(async (current) => {
  const myStatus = await fetchFor('myStatus', api.getMyStatus, current);
  if (!myStatus) return false;
  putMyStatus(myStatus);
  return true;
});

export const refreshCalls = keptFresh(async (current) => {
  const active = await fetchFor('calls', api.activeCalls, current);
  if (!active) return false;
  const calls = Object.fromEntries(active.map(({ call }) => [call.conversationId, call]));
  useStore.setState((state) => ({ calls: keepSame(state.calls, calls) }));
  return true;
});

/** Notices of the team that were closed. Without a connection, the server hasn't heard of it, and names them again. */
const closedNotices = new Set<string>();

onSignOut(() => closedNotices.clear());

export function closeNotice(id: string): void {
  closedNotices.add(id);
  dropNotice(id);
  api.noticeSeen(id);
}

/** One that was answered, which the server knows. */
export const dropNotice = (id: string): void =>
  useStore.setState(({ notices }) => ({ notices: notices.filter((notice) => notice.id !== id) }));

export const refreshNotices = keptFresh(async (current) => {
  const answer = await fetchFor('notices', api.getNotices, current);
  if (!answer) return false;
  const isClosed = ({ id }: NoticeItem) => closedNotices.has(id);
  for (const { id } of answer.notices.filter(isClosed)) api.noticeSeen(id);
  const notices = answer.notices.filter((notice) => !isClosed(notice));
  useStore.setState((state) => ({
    notices: keepSame(state.notices, notices),
    announcement: keepSame(state.announcement, answer.announcement),
  }));
  return true;
});

/** The newest messages of all chats that are held. */
const refreshMessages = keptFresh(async () => {
  const chats = await Promise.all(Object.keys(useStore.getState().messages).map(reloadLatest));
  return chats.every(Boolean);
});

/** Brings everything of the chat side up to date. */
export async function refreshAll(): Promise<void> {
  await Promise.all([
    refreshConversations(),
    refreshFriends(),
    refreshStatus(),
    refreshCalls(),
    refreshNotices(),
    refreshAccount(),
    refreshMe(),
  ]);
  await refreshMessages();
}
