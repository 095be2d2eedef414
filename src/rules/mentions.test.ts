/*
 * Checks how mentions of people and groups are found, split and suggested, along with the rules
 * for closed chats and mutes. Most tests flatten their results to short strings, so the order,
 * kind and text of the pieces are compared in one go. Times are passed in as fixed values, so no
 * result depends on when the tests run.
 */
import {
  groupMentionSuggestions,
  groupMentionsIn,
  isClosed,
  mentionedNames,
  mentionQuery,
  mentionSuggestions,
  mentionsMe,
  mutedLabel,
  muteUntil,
  splitGroupMentions,
  splitMentions,
} from './mentions';

const person = (username: string, displayName = username) => ({ username, displayName });
const role = (name: string, kind = 'custom', mentionable = true) => ({ id: name, name, kind, mentionable });

test('names count where an @ starts a word', () => {
  const text = '@Ana ana@lu.example (@ben.) .@cy @@di @_ed @.fi @ANA @g_h. x@ij';
  expect(mentionedNames(text)).toEqual(['ana', 'ben', 'g_h']);
  // Sixty different names, ten more than the limit lets through.
  const many = Array.from({ length: 60 }, (_, n) => `@n${n}`).join(' ');
  expect(mentionedNames(many)).toHaveLength(50);
});

test.each([
  ['hi @ANA, @zoe!', ['hi ', '@ANA*', ', @zoe!']],
  ['@ana', ['@ana*']],
  ['@zoe', ['@zoe']],
  ['', ['']],
])('the people in %j', (text, pieces) => {
  const found = splitMentions(text, [person('Ana')]);
  // A star marks the pieces that carry a user, and the text keeps the case that was typed.
  expect(found.map((piece) => (piece.user ? `${piece.text}*` : piece.text))).toEqual(pieces);
});

test.each([
  ['by name', { mentions: ['me'] }, null, true],
  ['everyone, asked without roles', { mentions: [], mentionEveryone: true }, null, false],
  ['everyone, asked with no roles of mine', { mentions: [], mentionEveryone: true }, [], true],
  ['my role', { mentions: [], mentionRoles: ['r1'] }, ['r1'], true],
  ['another role', { mentions: [], mentionRoles: ['r1'] }, ['r2'], false],
])('mentioned %s', (_, message, roleIds, mine) => {
  expect(mentionsMe(message, 'me', roleIds)).toBe(mine);
});

test.each([
  ['@Everyone!', ['everyone:@Everyone', 'text:!']],
  ['@everyones x@here', ['text:@everyones x@here']],
  ['(@here)', ['text:(', 'here:@here', 'text:)']],
  ['@TEA time, @tea', ['role:@TEA time', 'text:, ', 'role:@tea']],
  ['@', ['text:@']],
  ['', ['text:']],
])('the groups in %j', (text, pieces) => {
  const found = splitGroupMentions(text, [role('tea'), role(' '), role('Tea time')]);
  expect(found.map((piece) => `${piece.kind}:${piece.text}`)).toEqual(pieces);
});

test('everyone wins over here, and a role counts once', () => {
  expect(groupMentionsIn('@here @everyone @tea @tea', [role('tea')])).toEqual({
    everyone: 'everyone',
    roleIds: ['tea'],
  });
});

test.each([
  ['', true, ['everyone', 'here', 'Night owls', 'Quiet']],
  ['', false, ['Night owls']],
  ['OW', true, ['Night owls']],
  ['he', true, ['here']],
])('groups offered for %j, everyone allowed: %p', (query, allowed, offered) => {
  // "ow" would match Owner, but its kind keeps it out, and Night owls is found by its second word.
  // Zen would be the fifth suggestion when everyone is allowed, so the default limit of four cuts
  // it.
  const roles = [
    role('All', 'member'),
    role('Owner', 'owner'),
    role('Night owls'),
    role('Quiet', 'custom', false),
    role('Zen', 'admin', false),
  ];
  const found = groupMentionSuggestions(query, roles, allowed);
  expect(found.map((each) => (each.kind === 'role' ? each.role.name : each.kind))).toEqual(offered);
});

test.each([
  ['@', 1, { query: '', start: 0 }],
  ['hi (@an there', 7, { query: 'an', start: 4 }],
  [`@${'x'.repeat(20)}`, 21, { query: 'x'.repeat(20), start: 0 }],
  [`@${'x'.repeat(21)}`, 22, null],
  ['x@an', 4, null],
])('typing %j, caret at %d', (text, caret, typed) => {
  expect(mentionQuery(text, caret)).toEqual(typed);
});

test('people are offered by username, then display name, then a later word', () => {
  const people = [
    person('x1', 'Big Ana'),
    person('x2', 'Ana'),
    person('ana3', 'Zoe'),
    person('x4', 'Banana'),
  ];
  // Banana holds "an" only inside a word, so it isn't offered.
  expect(mentionSuggestions('AN', people).map((each) => each.username)).toEqual(['ana3', 'x2', 'x1']);
  expect(mentionSuggestions('', people, 2).map((each) => each.displayName)).toEqual(['Ana', 'Banana']);
});

test('a closed chat opens again with the next message', () => {
  const closedAt = '2030-05-01T12:00:00.000Z';
  expect(isClosed({ closedAt, lastMessage: null })).toBe(true);
  // A message from the very moment of closing doesn't open the chat.
  expect(isClosed({ closedAt, lastMessage: { createdAt: closedAt } })).toBe(true);
  expect(isClosed({ closedAt, lastMessage: { createdAt: '2030-05-01T12:00:01.000Z' } })).toBe(false);
});

test('mute ends are named by day and time', () => {
  // Months count from 0, so this is 1 May 2030, a Wednesday, at 8 PM local time. Eight hours later
  // it is Thursday, which is why that label names the day.
  const now = new Date(2030, 4, 1, 20).getTime();
  const label = (until: string) => mutedLabel(until, now).replace(/\s/g, ' ');
  expect(label(muteUntil('1h', now))).toBe('Muted until 9:00 PM');
  expect(label(muteUntil('8h', now))).toBe('Muted until Thu 4:00 AM');
  expect(label(muteUntil('forever', now))).toBe('Muted until you unmute it');
});
