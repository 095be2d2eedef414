/*
 * Checks the two searches apart: findChats, which ranks people and groups for the chats tab, and
 * matchScore, which rates one name from 0 to 100. Small builders make the people and chats, and
 * found turns each match into a short string, so a test can compare order, chat and friendship at
 * once.
 */
import { findChats, matchScore } from './search';

/**
 * The username is the id unless a test needs them to differ.
 */
const person = (id: string, displayName: string, username = id) => ({ id, displayName, username });
const dm = (partner: ReturnType<typeof person>, activityAt = '2030-01-01') =>
  ({ kind: 'dm', partner, name: null, members: [partner], activityAt }) as const;
const group = (name: string | null, members: ReturnType<typeof person>[], activityAt = '2030-01-01') =>
  ({ kind: 'group', name, members, activityAt }) as const;

const found = (...[search, chats, friends]: Parameters<typeof findChats>) =>
  findChats(search, chats, friends).map((match) =>
    match.kind === 'group'
      ? `group ${match.conversation.name ?? '-'}`
      : `${match.user.id}${match.conversation ? ' chat' : ''}${match.isFriend ? ' friend' : ''}`,
  );

const ana = person('ana', 'Ana Lu');
const ben = person('ben', 'Ben');

test('a friend with a chat comes back once, before friends without one', () => {
  const andy = person('andy', 'Andy');
  // Both names start with "an", and the chat's activity puts Ana first. The "@" and the capitals
  // don't count.
  expect(found('@AN', [dm(ana)], [andy, ana])).toEqual(['ana chat friend', 'andy friend']);
  expect(found(' @ ', [dm(ana)], [ana])).toEqual([]);
});

test.each([
  ['lu', ['group Lu fans', 'ana chat', 'group -']],
  ['ben', ['group -']],
  ['en', ['group -']],
])('the hits for %j', (search, hits) => {
  const chats = [dm(ana), group('Lu fans', []), group(null, [ana, ben], '2029-01-01')];
  // Ben has no chat of his own here and isn't passed as a friend, so only the unnamed group that
  // holds him can turn up.
  expect(found(search, chats, [])).toEqual(hits);
});

test('only a group without a name is found by its members', () => {
  const chats = [group('Tea', [ana]), group(null, [person('x', 'Cy Ray', 'ray1'), ana])];
  expect(found('ray1', chats, [])).toEqual(['group -']);
  // Ana is in "Tea" as well, but its name hides its members from the search.
  expect(found('ana', chats, [])).toEqual(['group -']);
});

test('equal hits go by activity, then by name, and stop at twenty', () => {
  const people = Array.from({ length: 30 }, (_, n) => person(`an${n}`, `An${String(n).padStart(2, '0')}`));
  // Reversed, so that names in order can't come from the input's order. Only the last person has
  // newer activity, which must outrank the name.
  const chats = people.map((each, n) => dm(each, n === 29 ? '2030-01-02' : '2030-01-01')).reverse();
  const hits = found('an', chats, []);
  expect(hits).toHaveLength(20);
  expect(hits.slice(0, 3)).toEqual(['an29 chat', 'an0 chat', 'an1 chat']);
});

test.each([
  ['  ', 'Tea', '', 1],
  ['tea', 'Tea', '', 100],
  ['star', 'Starlight', '', 95],
  ['a', `a${'b'.repeat(50)}`, '', 60],
  ['cafe', 'Café', '', 100],
  ['càfé', 'Cafe', '', 100],
  ['hou', 'Tea house', '', 70],
  ['hou te', 'Tea house', '', 60],
  ['th', 'Tea house', '', 55],
  ['t', 'Night tea', '', 70],
  ['h', 'Chat', '', 0],
  ['ha', 'Chat', '', 30],
  ['sou', 'Alerts', 'ring sound', 40],
  ['oun', 'Alerts', 'ring sound', 0],
  ['чай', 'Чайная', '', 97],
  ['ная', 'Чайная', '', 30],
])('%j scores against %j (%s)', (search, name, keywords, score) => {
  // The long name would score 100 - 50 = 50 but is held at 60. "чай" leaves three letters of
  // "Чайная" over, hence 97.
  expect(matchScore(search, name, keywords)).toBe(score);
});
