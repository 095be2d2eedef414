/*
 * Checks which headings and people friendEntries gives for a filter and a search. The shown helper
 * turns the entries into one short text, so that a case covers order, headings and counts at once.
 */
import type { Friend, FriendsLists, Person } from '@/core/records';
import { type Filter, friendEntries } from './entries';

const person = (username: string, displayName = username): Person => ({
  id: username,
  username,
  displayName,
  avatarVersion: null,
});
const friend = (...name: [string, string?]): Friend => ({ ...person(...name), onlineAlert: false });

const lists: FriendsLists = {
  friends: [friend('ada', 'Ada Holm'), friend('ben'), friend('cleo')],
  incoming: [person('dana'), person('emil')],
  outgoing: [person('fay')],
  blocked: [person('gus')],
};

/** "Online 1: ada" */
function shown(filter: Filter, search = '') {
  // Cleo alone is offline, which gives the Offline heading somebody to count.
  const isOnline = (id: string) => id !== 'cleo';
  // Each heading starts a new line after the joining blank, hence the " \n" in the expected texts.
  return friendEntries(lists, { filter, search, isOnline })
    .map((entry) => (entry.kind === 'heading' ? `\n${entry.name} ${entry.count}:` : entry.user.id))
    .join(' ')
    .trim();
}

test.each<[Filter, string, string]>([
  ['online', '', 'Friend requests 2: dana emil \nOnline 2: ada ben'],
  ['all', '', 'Friend requests 2: dana emil \nOnline 2: ada ben \nOffline 1: cleo'],
  ['pending', '', 'Friend requests 3: dana emil fay'],
  ['blocked', '', 'Blocked 1: gus'],
  // A blank hits everybody, but whoever types looks for friends.
  ['online', ' ', 'Online 2: ada ben'],
  ['all', ' @HOL', 'Online 1: ada'],
  ['pending', '@fa', 'Friend requests 1: fay'],
  ['blocked', 'nobody', ''],
])('%s, searched for "%s"', (filter, search, expected) => {
  expect(shown(filter, search)).toBe(expected);
});
