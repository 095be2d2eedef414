import { create } from 'zustand';
import { community } from '@/core/api';
import type { InboxCounts, InboxItem } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { keepSame } from '@/core/keepSame';
import { sameSession } from '@/core/late';
import { onSignOut } from '@/core/session';
import { refreshInbox, useCommunity } from '@/core/stores/community';
import { cxSay, refreshMentionCount } from '@/core/stores/constellations';
import type { InboxTab } from '@/rules/inbox';
import { type Pages, withFirstPage, withNextPage } from './pages';

type InboxState = Pages & {
  tab: InboxTab;
  /** The tab that the items are of: the last one's stay until the next one's are there. */
  loaded: InboxTab | null;
  /** Why the open tab couldn't be loaded. */
  problem: string | null;
  /** Keys of the requests to join that are being answered. */
  answering: readonly string[];
};

const initial: InboxState = {
  tab: 'all',
  loaded: null,
  items: [],
  more: false,
  problem: null,
  answering: [],
};

export const useInbox = create<InboxState>()(() => initial);

/** What I have read from here. An older answer may still call it new. */
const read = new Set<string>();
/** The newest asking for a first page. */
let asked = {};
let nextPage: Promise<void> | null = null;

onSignOut(() => {
  read.clear();
  nextPage = null;
  useInbox.setState(initial);
});

type Page = { counts: InboxCounts; items: InboxItem[]; more: boolean };

function pageOf({ counts, items, more }: Page): Pages {
  useCommunity.setState({ inbox: counts });
  const held = new Map(useInbox.getState().items.map((item) => [item.key, item]));
  // What says the same as before isn't drawn again.
  return { items: items.map((item) => keepSame(held.get(item.key), asRead(item))), more };
}

const asRead = (item: InboxItem) => (item.unread && read.has(item.key) ? { ...item, unread: false } : item);

/** Loads the newest of the open tab. */
export async function loadInbox(): Promise<void> {
  const mine = {};
  asked = mine;
  const { tab } = useInbox.getState();
  const current = sameSession();
  const result = await community.inbox(tab);
  if (!current() || useInbox.getState().tab !== tab) return;
  // While news comes faster than answers, an older one is better than none.
  if (asked !== mine && (!result.ok || useInbox.getState().loaded === tab)) return;
  if (!result.ok) {
    if (useInbox.getState().loaded === tab) cxSay(result.message);
    else useInbox.setState({ problem: result.message });
    return;
  }
  const first = pageOf(result.data);
  useInbox.setState((held) => ({
    ...(held.loaded === tab ? withFirstPage(held, first) : first),
    loaded: tab,
    problem: null,
  }));
}

/** Whoever comes back begins with everything. */
export function leaveInbox(): void {
  if (useInbox.getState().tab !== initial.tab) useInbox.setState(initial);
}

export function showInboxTab(tab: InboxTab): void {
  if (tab === useInbox.getState().tab) return;
  useInbox.setState({ tab, problem: null });
  loadInbox();
}

/** One page at a time, however often the list's end is reached. */
export function loadMoreInbox(): void {
  const { tab, loaded, more, items } = useInbox.getState();
  const last = items.at(-1);
  if (nextPage || !more || !last || loaded !== tab) return;
  const loading = fetchNext(tab, last).finally(() => {
    if (nextPage === loading) nextPage = null;
  });
  nextPage = loading;
}

async function fetchNext(tab: InboxTab, last: InboxItem): Promise<void> {
  const current = sameSession();
  const result = await community.inbox(tab, last.createdAt);
  if (!current()) return;
  if (!result.ok) return cxSay(result.message);
  const next = pageOf(result.data);
  useInbox.setState((held) => (held.loaded === tab ? withNextPage(held, last, next) : held));
}

/** Shows it as read at once. Whether that was stored, the counts tell. */
export async function markItemRead({ key }: InboxItem): Promise<void> {
  read.add(key);
  useInbox.setState(({ items }) => ({ items: items.map(asRead) }));
  const current = sameSession();
  const result = await community.inboxRead([key]);
  if (!current()) return;
  if (!result.ok) read.delete(key);
  refreshInbox();
}

export async function markAllRead(): Promise<void> {
  const { items } = useInbox.getState();
  const current = sameSession();
  const result = await community.inboxReadAll();
  if (!current()) return;
  if (!result.ok) return cxSay(result.message);
  haptic.success();
  for (const { key } of items) read.add(key);
  useInbox.setState((held) => ({ items: held.items.map(asRead) }));
  refreshMentionCount();
  await loadInbox();
}

/** Lets somebody in who asked to join, or not. */
export async function answerJoinRequest(item: InboxItem, answer: 'approve' | 'deny'): Promise<void> {
  const { key, request, constellation } = item;
  if (!request || useInbox.getState().answering.includes(key)) return;
  useInbox.setState(({ answering }) => ({ answering: [...answering, key] }));
  const current = sameSession();
  const result = await community.answerRequest(constellation.id, request.user.id, answer);
  if (!current()) return;
  useInbox.setState(({ answering, items }) => ({
    answering: answering.filter((other) => other !== key),
    items: result.ok ? items.filter((other) => other.key !== key) : items,
  }));
  if (result.ok) haptic.success();
  else cxSay(result.message);
  await loadInbox();
}
