/*
 * Draws single rows as Maya sees them in a group and checks what can be read, what a screen reader
 * is told and which handler a touch reaches. `draw` sends a message through the real `displayRows`
 * before it renders `MessageRow`, so the tests cover the grouping and the cards as well as the
 * row. The handlers are mocks shared by all tests and are cleared before each one. The last test
 * asks `cardsOf` directly and renders nothing.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import type { Message } from '@/core/records';
import { rememberPeople } from '@/core/stores/people';
import { clockTime } from '@/rules';
import { cfxJoinPage } from '@/rules/gameServers';
import { constellationLink } from '@/rules/inviteLinks';
import { message, person } from '../../test/records';
import { cardsOf } from './cardKinds';
import { displayRows } from './displayRows';
import { MessageRow, type MessageRowProps } from './MessageRow';
import { SurroundingsContext } from './surroundings';

/**
 * The ids matter: `maya` is the reader in `surroundings` and in `draw`, and any other id, such as
 * `x`, is somebody unknown.
 */
const people = [person('maya', 'Maya Lind'), person('theo', 'Theo Marchetti')];

/**
 * The expected time goes through the same `clockTime` as the row's, so the labels match whatever
 * the clock of the machine is set to. It holds for messages that keep the default `createdAt`.
 */
const { createdAt } = message();
const at = clockTime(createdAt);

const handlers = {
  onLongPress: jest.fn(),
  onReact: jest.fn(),
  onQuotePress: jest.fn(),
  onRetry: jest.fn(),
  onAvatarPress: jest.fn(),
  onOpenPhoto: jest.fn(),
};
/**
 * There is no `constellationId` here, so the rows are drawn with bubbles and reactions need only
 * `onReact`.
 */
const surroundings = { meId: 'maya', isGroup: true, members: people, canAct: true, ...handlers };

// Without the clearing, calls from an earlier test would count in `toHaveBeenCalledTimes(3)` and
// break `not.toHaveBeenCalled`.
beforeEach(() => {
  rememberPeople(people);
  for (const handler of Object.values(handlers)) handler.mockClear();
});

/** Draws a message that Theo sent to a group, seen by Maya. */
function draw(about: Partial<Message>, more: Partial<MessageRowProps['row']> = {}) {
  const sent = message(about);
  // `more` is laid over the finished row below, which lets a test set a state such as `outgoing:
  // 'failed'` without an outbox.
  const [row] = displayRows([sent], 'maya', { kind: 'group', partnerReadAt: null }, {});
  if (!row) throw new Error('no row');
  render(
    <SurroundingsContext value={surroundings}>
      <MessageRow row={{ ...row, ...more }} />
    </SurroundingsContext>,
  );
  // Handed back so that a test can check that a handler was given this very message's data.
  return sent;
}

/**
 * Sent by Maya herself, so its label says "You". The stars are there to show that a quote drops
 * the formatting.
 */
const reply = { id: 'q', senderId: 'maya', body: '**So** long', deleted: false, attachment: null };
/**
 * A count of 3 is told as the one photo that is named "and 2 more".
 */
const photo = { kind: 'image', name: 'a.jpg', count: 3, voice: false };

// Each case gives a name, the fields that differ from the default message, and the whole label.
// `getByLabelText` with a string wants a full match, so an extra or missing part fails.
test.each<[string, Partial<Message>, string]>([
  ['formatted', { body: '**Hi** ||you||' }, `Theo Marchetti: Hi Spoiler, ${at}`],
  ['mine, edited', { senderId: 'maya', body: 'Hi', editedAt: createdAt }, `You: Hi, ${at}, edited`],
  ['from somebody unknown', { senderId: 'x', body: 'Hi' }, `Someone: Hi, ${at}`],
  [
    'a file alone',
    { attachments: [{ id: 'a', kind: 'file', name: 'a.pdf', size: 1 }] },
    `Theo Marchetti: attachment, ${at}`,
  ],
  ['deleted', { deleted: true }, `Theo Marchetti: Message deleted, ${at}`],
  [
    'a missed call',
    { event: { type: 'call', video: true, status: 'missed', durationSec: null } },
    `You missed a video call from Theo, ${at}`,
  ],
])('a screen reader tells a message: %s', (_, about, label) => {
  draw(about);
  expect(screen.getByLabelText(label)).toBeTruthy();
});

test.each<[string, Partial<Message>, string]>([
  ['a quote', { body: 'Yes', replyTo: reply }, 'So long'],
  [
    'a quote of photos with words',
    { body: 'Yes', replyTo: { ...reply, attachment: photo } },
    'Photo and 2 more · So long',
  ],
  ['a quote of what is gone', { body: 'Yes', replyTo: { ...reply, deleted: true } }, 'Message deleted'],
  [
    'where it comes from',
    { body: 'Yes', forwarded: { name: 'Ada', where: 'Boats', at: createdAt } },
    `Forwarded from Boats · Ada · ${at}`,
  ],
  ['a bad time left out', { body: 'Yes', forwarded: { name: 'Ada', at: 'never' } }, 'Forwarded from Ada'],
  ['a lantern that is over', { deleted: true, lantern: true }, 'A lantern message faded away'],
  ['code in its language', { body: '```JS\nlet a;\n```' }, 'js'],
  ['code that is data', { body: '```\n{"a":1}\n```' }, 'json'],
])('a message shows %s', (_, about, text) => {
  draw(about);
  expect(screen.getByText(text)).toBeTruthy();
});

test('marks known people and links in the text, and opens only what is safe', () => {
  // The mock keeps the test from opening anything and records the address.
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  // The name is found in spite of its capitals, and the brackets, the full stop and the
  // exclamation mark touch the links to show that they aren't taken as part of them.
  draw({ body: '@THEO and @stranger: see (https://a.example/x?y=1). Not http://b.example!' });
  expect(screen.getByText('@THEO')).toBeTruthy();
  expect(screen.queryByText('@stranger')).toBeNull();
  // The http link is pressed first: after the https one, `openURL` would already have a call and
  // the check for none couldn't hold.
  fireEvent.press(screen.getByText(/http:..b.example/));
  expect(openURL).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText(/https:..a.example.x/));
  expect(openURL).toHaveBeenCalledWith('https://a.example/x?y=1');
});

test.each([
  ['HTTPS://www.a.example/x', 'a.example', true],
  ['javascript:alert(1)', '', false],
  ['nowhere', '', false],
])('the preview of %s names its host, and opens only a web page', (url, host, opens) => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  // Spying again on a method that is already spied gives the same mock, which can still hold the
  // calls of the test before.
  openURL.mockClear();
  draw({ body: 'See', linkPreview: { url, title: 'Tides', image: { width: 0, height: 0 } } });
  fireEvent.press(screen.getByLabelText(`Tides, ${host}. Open link`));
  expect(openURL.mock.calls).toEqual(opens ? [[url]] : []);
});

test('a spoiler shows its words when it is tapped', () => {
  draw({ body: 'It was ||the 🦆 cook||' });
  // One block for each character with the spaces kept. The duck takes two UTF-16 units but gets a
  // single block.
  expect(screen.getByText('███ █ ████')).toBeTruthy();
  fireEvent.press(screen.getByLabelText('Spoiler, tap to show it'));
  expect(screen.getByText('the 🦆 cook')).toBeTruthy();
});

test('reports what is done to it', () => {
  // One message with everything that can be touched: a quote, a reaction, a failed send and a
  // face. The reaction's three users cover the reader, a known person and an unknown one.
  const sent = draw(
    { body: 'Hi', replyTo: reply, reactions: [{ emoji: '👍', userIds: ['maya', 'theo', 'x'] }] },
    { outgoing: 'failed' },
  );
  const row = screen.getByLabelText(`Theo Marchetti: Hi, ${at}`);
  fireEvent(row, 'longPress');
  expect(handlers.onLongPress).toHaveBeenCalledWith(sent, expect.anything());
  fireEvent.press(screen.getByText('Not sent · Tap to retry or delete'));
  expect(handlers.onRetry).toHaveBeenCalledWith(sent);
  fireEvent.press(screen.getByLabelText('Reply to You. Jump to the message'));
  expect(handlers.onQuotePress).toHaveBeenCalledWith('q');
  fireEvent.press(screen.getByLabelText('👍 3, from you, Theo Marchetti, someone. Tap to remove yours'));
  expect(handlers.onReact).toHaveBeenCalledWith(sent, '👍');
  fireEvent.press(screen.getByLabelText("Theo Marchetti's profile"));
  expect(handlers.onAvatarPress).toHaveBeenCalledWith('theo');
});

test('a tapped photo is told by its place among all files, also behind the veil', () => {
  const file = (id: string, kind = 'image') => ({ id, kind, name: id, size: 1 });
  // Six files, five of them photos. `d` is the fourth photo but has index 4 among all files,
  // because the PDF at index 2 counts there too; `+1` stands for the fifth photo.
  const sent = draw({
    attachments: [file('a'), file('b'), file('list.pdf', 'file'), file('c'), file('d'), file('e')],
  });
  expect(screen.getByText('+1', { includeHiddenElements: true })).toBeTruthy();
  fireEvent.press(screen.getByLabelText('Photo 4 of 5. Open'));
  expect(handlers.onOpenPhoto).toHaveBeenCalledWith(sent, 4);
  fireEvent(screen.getByLabelText('File list.pdf, 1 B. Download'), 'longPress');
  expect(handlers.onLongPress).toHaveBeenCalledWith(sent, expect.anything());
});

test('a voice note is held anywhere', () => {
  const voice = { durationMs: 9000, peaks: [20, 80] };
  draw({ attachments: [{ id: 'a', kind: 'audio', name: 'a.m4a', size: 1, voice }] });
  // Each of the three controls takes touches itself, so each has to pass the long press on; one
  // that didn't would leave the count at 2.
  for (const part of ['Play voice message, 0:09', 'Voice message position', /^Playback speed/])
    fireEvent(screen.getByLabelText(part), 'longPress');
  expect(handlers.onLongPress).toHaveBeenCalledTimes(3);
});

test('a deleted message offers nothing', () => {
  draw({ deleted: true, body: '' });
  fireEvent(screen.getByLabelText(/Message deleted/), 'longPress');
  expect(handlers.onLongPress).not.toHaveBeenCalled();
});

test('of an invite and a game server in one message, only the invite has a card', () => {
  // The game server comes first in the text, which shows that the choice doesn't simply follow the
  // order of the links.
  const body = `${cfxJoinPage('harbor')} or ${constellationLink('Abc123')}`;
  expect(cardsOf(message({ body }), 'under').map(({ name }) => name)).toEqual(['invite']);
});
