import type { Message } from '@/core/records';
import { message } from '../../test/records';
import { displayRows } from './displayRows';

const at = (time: string) => new Date(`2030-05-01T${time}`).toISOString();

const sent = (id: string, senderId: string, createdAt: string, more: Partial<Message> = {}) =>
  message({ id, senderId, createdAt, body: id, ...more });

const dm = { kind: 'dm', partnerReadAt: null } as const;

test('joins the messages that one person sent within five minutes of one day', () => {
  const rows = displayRows(
    [
      sent('a', 'theo', at('10:00:00.000')),
      sent('b', 'theo', at('10:04:59.999')),
      sent('exactly five minutes later', 'theo', at('10:09:59.999')),
      sent('an event', 'theo', at('10:10:00.000'), { event: { type: 'left' } }),
      sent('after it', 'theo', at('10:10:01.000')),
      sent('somebody else', 'maya', at('10:10:02.000')),
      sent('before midnight', 'theo', at('23:59:59.000')),
      sent('after midnight', 'theo', new Date('2030-05-02T00:00:01').toISOString()),
    ],
    'maya',
    dm,
    {},
  );
  expect(rows.filter((row) => row.joinedAbove).map((row) => row.message.id)).toEqual(['b']);
  expect(rows.filter((row) => row.joinedBelow).map((row) => row.message.id)).toEqual(['a']);
  expect(rows.filter((row) => row.day).map((row) => row.message.id)).toEqual(['a', 'after midnight']);
});

test('what is new when I come begins a run of its own', () => {
  const list = ['a', 'b', 'c', 'd'].map((id, at) => sent(id, 'theo', `2030-05-01T10:0${at}:00.000Z`));
  const rows = displayRows(list, 'maya', { ...dm, firstNewId: 'c' }, {});
  const told = rows.map(({ joinedAbove, joinedBelow, opensNew }) => [joinedAbove, joinedBelow, opensNew]);
  expect(told).toEqual([
    [false, true, false],
    [true, false, false],
    [false, true, true],
    [true, false, false],
  ]);
});

test('shows the receipt on my newest message that the server holds', () => {
  const held = sent('held', 'maya', at('10:00:00.000'));
  const list = [
    sent('older', 'maya', at('09:00:00.000')),
    held,
    sent('answer', 'theo', at('10:01:00.000')),
    sent('event', 'maya', at('10:02:00.000'), { event: { type: 'left' } }),
    sent('local-1', 'maya', at('10:03:00.000')),
  ];
  const receipts = (chat: Parameters<typeof displayRows>[2]) =>
    displayRows(list, 'maya', chat, {}).flatMap(({ message: { id }, receipt }) =>
      receipt ? [[id, receipt]] : [],
    );

  expect(receipts(dm)).toEqual([['held', 'Sent']]);
  expect(receipts({ kind: 'dm', partnerReadAt: at('09:59:59.999') })).toEqual([['held', 'Sent']]);
  expect(receipts({ kind: 'dm', partnerReadAt: held.createdAt })).toEqual([
    ['held', expect.stringMatching(/^Seen 10:00/)],
  ]);
  expect(receipts({ kind: 'group', partnerReadAt: null })).toEqual([]);
});

test('keeps the rows that a change leaves as they are', () => {
  const list = Array.from({ length: 50 }, (_, n) =>
    sent(`m${n}`, n % 4 < 2 ? 'theo' : 'maya', at(`10:${10 + n}:00.000`)),
  );
  let shown = displayRows(list, 'maya', dm, {});
  const changed = (next: Message[], outbox = {}) => {
    const before = new Set(shown);
    shown = displayRows(next, 'maya', dm, outbox);
    return shown.filter((row) => !before.has(row)).map((row) => row.message.id);
  };
  const reacted = list.map((held, n) =>
    n === 20 ? { ...held, reactions: [{ emoji: '👍', userIds: ['theo'] }] } : held,
  );

  const answered = [...reacted, sent('new', 'maya', at('11:00:00.000'))];

  expect(changed([...list])).toEqual([]);
  expect(changed(reacted)).toEqual(['m20']);
  expect(changed(answered)).toEqual(['m47', 'new']);
  expect(changed([sent('older', 'theo', at('08:00:00.000')), ...answered])).toEqual(['older', 'm0']);

  const withEcho = [
    ...list,
    sent('local-1', 'maya', at('11:00:00.000')),
    sent('last', 'theo', at('11:01:00.000')),
  ];
  changed(withEcho);
  expect(changed(withEcho, { 'local-1': { status: 'failed' } })).toEqual(['local-1']);
});

test('in a nebula my roles can be mentioned, and nothing joins a message that is gone', () => {
  const list = [
    sent('gone', 'theo', at('10:00:00.000'), { deleted: true }),
    sent('to my role', 'theo', at('10:01:00.000'), { mentionRoles: ['crew'] }),
    sent('to others', 'theo', at('10:02:00.000'), { mentionRoles: ['cooks'] }),
    sent('my own', 'maya', at('10:03:00.000'), { mentionEveryone: true }),
  ];
  const rows = displayRows(list, 'maya', { kind: 'nebula', myRoleIds: ['crew'] }, {});
  const ids = (is: 'joinedAbove' | 'mentionsMe') =>
    rows.filter((row) => row[is]).map((row) => row.message.id);
  expect(ids('joinedAbove')).toEqual(['to others']);
  expect(ids('mentionsMe')).toEqual(['to my role']);
});
