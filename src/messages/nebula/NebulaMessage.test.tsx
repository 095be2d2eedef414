/*
 * Checks what Maya sees and can press when a nebula message is drawn as a whole. Each case goes
 * through draw, which fills the stores, turns one record into a display row and renders it within
 * surroundings that the case may change. The assertions then read the screen by text, label or
 * role. Cases cover group mentions, bot buttons, closing a poll, live alert cards and greeting a
 * newcomer.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useWatchStore } from '@/calls/watch/useWatchStore';
import type { ConstellationDetail } from '@/core/constellationRecords';
import type { LiveCard, Message } from '@/core/records';
import { putDetail } from '@/core/stores/constellationDetails';
import { rememberPeople } from '@/core/stores/people';
import { message, person } from '../../../test/records';
import { displayRows } from '../displayRows';
import { type Surroundings, SurroundingsContext, stillSurroundings } from '../surroundings';
import { NebulaMessage } from './NebulaMessage';

const people = [person('maya', 'Maya Lind'), person('theo', 'Theo Marchetti')];
const owls = { id: 'owls', name: 'Night owls', kind: 'custom', color: 'violet', position: 2 };
const member = { id: 'm', name: 'Member', kind: 'member', color: 'gray', position: 1 };

/** Draws a message that Theo sent to a nebula, seen by Maya. */
function draw(about: Partial<Message>, more: Partial<Surroundings> = {}) {
  // The stores are filled before rendering, since names and roles are read from them while the
  // message is drawn.
  rememberPeople(people);
  putDetail({
    id: 'cx',
    roles: [owls, member],
    members: [],
    nebulas: [],
  } as unknown as ConstellationDetail);
  const sent = message(about);
  const [row] = displayRows([sent], 'maya', { kind: 'nebula', myRoleIds: [] }, {});
  // Indexing a list may give undefined; throwing here narrows the type and stops a case before it
  // checks an empty screen.
  if (!row) throw new Error('no row');
  // What a case passes is spread last, so it wins over the defaults, canAct included.
  const surroundings = { ...stillSurroundings, meId: 'maya', constellationId: 'cx', canAct: true, ...more };
  render(
    <SurroundingsContext value={surroundings}>
      <NebulaMessage row={row} />
    </SurroundingsContext>,
  );
  // The record goes back to the case, which can then check that a handler received this very
  // message.
  return sent;
}

test.each([
  ['everyone', { mentionEveryone: true }, ['@everyone']],
  ['a role', { mentionRoles: ['owls'] }, ['@night owls']],
  ['nobody', {}, []],
])('marks what reached %s, whatever the text names', (_, named, marked) => {
  draw({ body: '@everyone and @night owls, look up', ...named });
  // The anchors let only a Text match whose whole content is the mention. An unmarked name stays
  // inside a longer run, so the last row finds nothing.
  expect(screen.queryAllByText(/^@(everyone|night owls)$/).map(({ props }) => props.children)).toEqual(
    marked,
  );
});

test('a bot’s buttons stand where they can be pressed', () => {
  const buttons = [{ id: 'go', label: 'Go' }];
  // The first draw has no onButton and must show no button. The second draw renders anew, and
  // screen then refers to that latest render.
  draw({ body: 'Well?', buttons });
  expect(screen.queryByText('Go')).toBeNull();
  const onButton = jest.fn();
  const sent = draw({ body: 'Well?', buttons }, { onButton });
  fireEvent.press(screen.getByRole('button', { name: 'Go' }));
  expect(onButton).toHaveBeenCalledWith(sent, 'go');
});

test('whoever made a poll may close it', () => {
  // An open poll, and canAct from draw, leave the sender as the only difference between the two
  // draws.
  const poll = { question: 'When?', options: [], multi: false, closedAt: null };
  draw({ poll });
  expect(screen.queryByText('Close poll')).toBeNull();
  draw({ poll, senderId: 'maya' });
  expect(screen.getByText('Close poll')).toBeTruthy();
});

const card: LiveCard = {
  site: 'twitch',
  url: 'https://www.twitch.tv/ana',
  kind: 'live',
  channelName: 'ana',
  title: '',
  viewers: 0,
};

// The third row has a twitch site but a link to another host, so no button may appear, even during
// a call.
test.each([
  ['outside a call', card, null, ['Open on Twitch']],
  ['in a call', card, 'call', ['Watch together', 'Open on Twitch']],
  ['that leads elsewhere', { ...card, url: 'https://twitch.example/ana' }, 'call', []],
])('the card of a live alert %s', (_, liveCard, callId, buttons) => {
  // Set for each row, null included, so that the call of one row doesn't last into the next.
  useWatchStore.setState({ callId });
  draw({ body: `It’s on\n${liveCard.url}`, liveCard });
  for (const text of ['It’s on', 'ana is live', '0 watching', 'LIVE'])
    expect(screen.getByText(text)).toBeTruthy();
  // Compares the labels in order, so "Watch together" has to come first. "0 watching" doesn't
  // match, as it begins with a digit.
  expect(screen.queryAllByText(/^(Open|Watch)/).map(({ props }) => props.children)).toEqual(buttons);
});

// Each row holds the title, what changes in the message, what changes in the surroundings, and the
// label of the expected button, or null for none.
test.each([
  ['a newcomer can be greeted', {}, {}, 'Say hi to Theo with a wave'],
  ['once', { reactions: [{ emoji: '👋', userIds: ['maya', 'theo'] }] }, {}, 'You waved at Theo'],
  ['not from a mini chat', {}, { compact: true }, null],
  ['not by themselves', { senderId: 'maya' }, {}, null],
])('%s', (_, about, more, button) => {
  draw({ event: { type: 'cxJoined', name: 'Pier' }, ...about }, more);
  expect(screen.getByLabelText(/^(Theo|You) joined Pier/)).toBeTruthy();
  // queryByRole throws on several matches, so this also proves that there is at most one button.
  expect(screen.queryByRole('button')?.props.accessibilityLabel ?? null).toBe(button);
});
