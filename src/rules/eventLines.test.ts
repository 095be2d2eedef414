/*
 * Checks how events reach clients of different ages: later fields put back into `event`, the field
 * chosen for a type, and the text shown where the type isn't known. The upgrade changes its
 * argument, so nested input is built afresh for each comparison. Names and milestones, which feed
 * that text, are also tested alone.
 */
import {
  type EventLine,
  eventField,
  legacyEventBody,
  listNames,
  milestoneText,
  upgradeEvents,
} from './eventLines';

const watch = { type: 'watch', title: 'Tides' };
const callAdd = { type: 'callAdd', userIds: ['u1'], names: ['Ana'] };
const call = { type: 'call', video: false, status: 'missed', durationSec: null };

// Later fields are deleted even where `event` is filled or missing. With two usable lines the
// first wins, as `event` is no longer null when the second is looked at.
test.each([
  ['a later event', { event: null, body: 'x', eventLine2: watch }, { event: watch, body: '' }],
  [
    'no line in the first field',
    { event: null, body: 'x', eventLine: 7, eventLine2: { type: 7 }, eventLine3: callAdd },
    { event: callAdd, body: '' },
  ],
  [
    'two usable lines',
    { event: null, body: 'x', eventLine: watch, eventLine4: callAdd },
    { event: watch, body: '' },
  ],
  ['an event already there', { event: call, body: 'x', eventLine: watch }, { event: call, body: 'x' }],
  ['no event field', { body: 'x', eventLine: watch }, { body: 'x' }],
  ['a bare list', [{ event: null, eventLine: watch }], [{ event: watch, body: '' }]],
  ['a text', 'eventLine', 'eventLine'],
  ['null', null, null],
])('upgrading %s', (_, value, upgraded) => {
  expect(upgradeEvents(value)).toEqual(upgraded);
});

test('the upgrade reaches eight levels down and no further', () => {
  // With 8 levels the event's object is at depth 8, the last one handled; with 9 it keeps its
  // fields.
  const nested = (levels: number): object =>
    levels ? { inner: nested(levels - 1) } : { event: null, body: 'x', eventLine: watch };
  expect(JSON.stringify(upgradeEvents(nested(8)))).not.toContain('eventLine');
  expect(upgradeEvents(nested(9))).toEqual(nested(9));
});

// 79 letters and a balloon of two UTF-16 units make 81. A plain cut at 80 would leave half of the
// balloon, so the whole of it goes.
test.each<[EventLine | null, string, string | null]>([
  [null, 'event', null],
  [{ type: 'left' }, 'event', null],
  [{ type: 'photo', removed: true }, 'eventLine', 'removed the group photo'],
  [
    { type: 'watch', title: `${'x'.repeat(79)}🎈` },
    'eventLine2',
    `started watching “${'x'.repeat(79)}” together in the call`,
  ],
  [
    { type: 'callAdd', userIds: [], names: [], movedTo: 'c9' },
    'eventLine3',
    'added someone to the call. It carries on in a new group with everyone.',
  ],
  [
    { type: 'callAdd', userIds: [], names: ['Ana', 'Ben', 'Cy', 'Di', 'Ed'] },
    'eventLine3',
    'added Ana, Ben, Cy and 2 others to the call',
  ],
  [{ type: 'cxJoined', name: 'Tea' }, 'eventLine4', 'joined Tea 👋'],
  [{ type: 'fromTheFuture' } as unknown as EventLine, 'eventLine4', ''],
])('older clients read %j', (line, field, body) => {
  expect(eventField(line)).toBe(field);
  expect(legacyEventBody(line)).toBe(body);
});

test('names are listed up to a maximum', () => {
  const names = ['Ana', 'Ben', 'Cy', 'Di'];
  expect(listNames([])).toBe('');
  expect(listNames(['Ana'])).toBe('Ana');
  expect(listNames(['Ana', 'Ben'])).toBe('Ana and Ben');
  expect(listNames(names, 4)).toBe('Ana, Ben, Cy and Di');
  // Four names exceed the default maximum of 3, so two are spelled out and two counted.
  expect(listNames(names)).toBe('Ana, Ben and 2 others');
});

test('milestones', () => {
  expect(milestoneText({ name: 'Tea', years: 2 })).toBe('🎂 Tea turns 2 today!');
  // 0 years counts as none given, so the member text is used, with 0 for the missing count.
  expect(milestoneText({ name: 'Tea', years: 0 })).toBe('🎉 Tea just reached 0 members!');
});
