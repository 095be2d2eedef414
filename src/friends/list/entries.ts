import type { Friend, FriendsLists, Person } from '@/core/records';
import { findPeople } from '@/rules';

export const FILTERS = ['online', 'all', 'pending', 'blocked'] as const;
export type Filter = (typeof FILTERS)[number];

type Row = { kind: 'friend'; user: Friend } | { kind: 'incoming' | 'outgoing' | 'blocked'; user: Person };

/** A heading, or somebody below it. */
export type Entry = { kind: 'heading'; name: string; count: number } | (Row & { under: string });

/** Another one below each heading: a list that holds its place doesn't go with whoever leaves theirs. */
export const entryKey = (entry: Entry) =>
  entry.kind === 'heading' ? entry.name : `${entry.under} ${entry.user.id}`;

type Options = {
  filter: Filter;
  search: string;
  isOnline: (userId: string) => boolean;
};

/** What the list shows of those whom the search hits. Friends come in the order in which they are given. */
export function friendEntries(lists: FriendsLists, { filter, search, isOnline }: Options): Entry[] {
  const found = (kind: 'incoming' | 'outgoing' | 'blocked') => rows(kind, findPeople(lists[kind], search));

  if (filter === 'pending') {
    return section('Friend requests', [...found('incoming'), ...found('outgoing')]);
  }
  if (filter === 'blocked') return section('Blocked', found('blocked'));

  const friends = findPeople(lists.friends, search).map((user): Row => ({ kind: 'friend', user }));
  const offline = friends.filter(({ user }) => !isOnline(user.id));
  return [
    // Whoever searches, even for a blank, is looking for friends.
    ...(search === '' ? section('Friend requests', rows('incoming', lists.incoming)) : []),
    ...section(
      'Online',
      friends.filter(({ user }) => isOnline(user.id)),
    ),
    ...(filter === 'all' ? section('Offline', offline) : []),
  ];
}

const rows = (kind: 'incoming' | 'outgoing' | 'blocked', people: readonly Person[]) =>
  people.map((user): Row => ({ kind, user }));

const section = (name: string, rows: Row[]): Entry[] =>
  rows.length > 0
    ? [{ kind: 'heading', name, count: rows.length }, ...rows.map((row) => ({ ...row, under: name }))]
    : [];
