/**
 * Lists the inbox tabs, from which the id type and its guard both follow, so one new entry extends
 * them.
 */
export const INBOX_TABS = [
  { id: 'all', name: 'All' },
  { id: 'mentions', name: 'Mentions' },
  { id: 'replies', name: 'Replies' },
  { id: 'events', name: 'Events' },
  { id: 'requests', name: 'Requests' },
] as const;

export type InboxTab = (typeof INBOX_TABS)[number]['id'];

export const isInboxTab = (value: unknown): value is InboxTab => INBOX_TABS.some(({ id }) => id === value);
