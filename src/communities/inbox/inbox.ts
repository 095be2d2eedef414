import { useEffect } from 'react';
import { create } from 'zustand';
import { community } from '@/core/api';
import type { InboxItem } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import type { ApiResult } from '@/core/http';
import { sameSession } from '@/core/late';
import { doSurely } from '@/core/lostAnswers';
import { untold } from '@/core/patience';
import { askAgain } from '@/core/serverData';
import { onSignOut } from '@/core/session';
import { refreshMentionCount } from '@/core/stores/constellationLists';
import { cxSay } from '@/core/stores/constellations';
import { INBOX, refreshInbox, useCommunity } from '@/core/stores/inbox';
import { usePagedSearch } from '@/core/usePagedSearch';
import type { InboxTab } from '@/rules/inbox';

/** By key, what I have done with items from here: an answer that is on its way may not know of it. */
type Marks = {
  read: readonly string[];
  /** Requests to join that are being answered, */
  answering: readonly string[];
  /** and those that have been, until the list comes without them. */
  answered: readonly string[];
};

const initial: Marks = { read: [], answering: [], answered: [] };

export const useMarks = create<Marks>()(() => initial);

onSignOut(() => useMarks.setState(initial));

const mark = (as: keyof Marks, ...keys: string[]) =>
  useMarks.setState((marks) => ({ [as]: [...new Set([...marks[as], ...keys])] }));

const unmark = (as: keyof Marks, ...keys: string[]) =>
  useMarks.setState((marks) => ({ [as]: marks[as].filter((key) => !keys.includes(key)) }));

export const withMarks = (items: readonly InboxItem[], { read, answered }: Marks): InboxItem[] =>
  items
    .filter(({ key }) => !answered.includes(key))
    .map((item) => (item.unread && read.includes(item.key) ? { ...item, unread: false } : item));

const idOf = ({ key }: InboxItem) => key;

export async function askInbox(
  tab: InboxTab,
  before: InboxItem[],
): Promise<ApiResult<{ results: InboxItem[]; hasMore: boolean }>> {
  const current = sameSession();
  const result = await community.inbox(tab, before.at(-1)?.createdAt);
  if (!result.ok) return result;
  const { counts, items, more } = result.data;
  if (current()) useCommunity.setState({ inbox: counts });
  return { ok: true, data: { results: items, hasMore: more } };
}

/** What the open tab lists. Until it's there, that is still what the one before listed. */
export function useInbox(tab: InboxTab) {
  const marks = useMarks();
  const { results, problemOfMore, ...asked } = usePagedSearch({
    about: INBOX,
    wanted: tab,
    pauseMs: 0,
    stays: true,
    ask: askInbox,
    idOf,
  });
  useEffect(() => {
    if (problemOfMore) cxSay(problemOfMore);
  }, [problemOfMore]);
  return { ...asked, items: results && withMarks(results, marks) };
}

/** Shows them as read at once. Whether they are from now on. */
async function showRead(items: readonly InboxItem[], call: () => Promise<ApiResult>): Promise<boolean> {
  const keys = items.filter(({ unread }) => unread).map(idOf);
  mark('read', ...keys);
  const current = sameSession();
  const result = await untold(call);
  if (!current()) return false;
  if (result.ok) return true;
  unmark('read', ...keys);
  cxSay(result.message);
  return false;
}

export async function markItemRead(item: InboxItem): Promise<void> {
  await showRead([item], () => community.inboxRead([item.key]));
  refreshInbox();
}

export async function markAllRead(items: readonly InboxItem[]): Promise<void> {
  if (!(await showRead(items, community.inboxReadAll))) return;
  haptic.success();
  refreshMentionCount();
  await askAgain([INBOX]);
}

/** Lets somebody in who asked to join, or not. */
export async function answerJoinRequest(item: InboxItem, answer: 'approve' | 'deny'): Promise<void> {
  const { key, request, constellation } = item;
  if (!request || useMarks.getState().answering.includes(key)) return;
  mark('answering', key);
  const result = await doSurely(() => community.answerRequest(constellation.id, request.user.id, answer));
  unmark('answering', key);
  if (result.ok) {
    mark('answered', key);
    haptic.success();
  } else cxSay(result.message);
  await askAgain([INBOX]);
  unmark('answered', key);
}
