import type { InboxTab } from '@/rules/inbox';
import type { SearchHas } from '@/rules/messageSearch';
import type { RsvpAnswer } from '@/rules/plannedEvents';
import type { CommunityEvent, InboxCounts, InboxItem, SearchHit } from '../constellationRecords';
import { path, request } from '../http';
import { query } from './answers';

/** What members find, plan and hear of in their constellations; all other calls about these are `cx`. */

export type SearchFilter = {
  q?: string;
  /** A member. */
  from?: string | null;
  /** A nebula. */
  in?: string | null;
  has?: SearchHas | null;
  before?: string | null;
};

/** `cursor` is the last message that was found, for those before it. */
export const search = (cid: string, { q, from, in: nebula, has, before }: SearchFilter, cursor?: string) =>
  request<{ results: SearchHit[]; hasMore: boolean }>(
    'GET',
    path`/constellations/${cid}/search` +
      query({ q: q?.trim() || undefined, from, in: nebula, has, before, cursor }),
  );

export const events = (cid: string) =>
  request<{ events: CommunityEvent[] }>('GET', path`/constellations/${cid}/events`);

export const rsvp = (cid: string, eventId: string, answer: RsvpAnswer | null) =>
  request<{ event: CommunityEvent }>('PUT', path`/constellations/${cid}/events/${eventId}/rsvp`, { answer });

// The inbox, across all my constellations

export const inbox = (tab: InboxTab, before?: string) =>
  request<{ counts: InboxCounts; items: InboxItem[]; more: boolean }>(
    'GET',
    `/constellations/inbox${query({ tab, before })}`,
  );

export const inboxRead = (keys: string[]) => request('POST', '/constellations/inbox/read', { keys });

export const inboxReadAll = () => request('POST', '/constellations/inbox/read-all');

export const answerRequest = (cid: string, userId: string, action: 'approve' | 'deny') =>
  request('POST', path`/constellations/${cid}/requests/${userId}/${action}`);
