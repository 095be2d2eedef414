/*
 * Checks which actions are offered for which message, and that a refused reaction is undone
 * without losing later changes. The table test needs only plain records and stub actions. The
 * reaction test runs the real stores against a local service that holds back its refusal, so that
 * an update can arrive in between; its order of steps matters, from setting the address before
 * loading the client to answering the dialog before awaiting the end.
 */
import type { Message } from '@/core/records';
import { localService } from '../../../test/client';
import { message } from '../../../test/records';
import { commonActions, offeredActions } from './actions';

const service = localService();
const hello = (more: Partial<Message> = {}) => message({ body: 'Hello', ...more });

/**
 * Offering looks only at whether an action exists, so an empty function is enough.
 */
const nothing = () => {};
/**
 * Has no openTrail or startTrail, so those rows stay out of the expected lists even where a
 * message could have a trail.
 */
const every = {
  ...commonActions,
  reply: nothing,
  edit: nothing,
  forward: nothing,
  pin: nothing,
  unpin: nothing,
  unread: nothing,
};
const gif = { id: 'g', title: 'Cat', width: 1, height: 1 };
const poll = { question: 'Where?', options: [], multi: false, closedAt: null };
/**
 * With pinned left out, neither Pin nor Unpin is expected; the rows that set it to false or true
 * bring in one of them.
 */
const theirs = { mine: false, canMessage: true };
const mine = { mine: true, canMessage: true };

// The last column lists the expected keys in the order of the menu, so moving a row in the menu
// fails here too.
test.each([
  ['a message of theirs', {}, theirs, 'reply copy forward unread report'],
  ['mine', {}, mine, 'reply copy forward edit delete'],
  ['mine where I may no longer write', {}, { ...mine, canMessage: false }, 'copy forward delete'],
  ['one that can be pinned', {}, { ...theirs, pinned: false }, 'reply copy forward pin unread report'],
  ['one that is pinned', {}, { ...mine, pinned: true }, 'reply copy forward edit delete unpin'],
  ['my GIF', { body: 'GIF', gif }, mine, 'reply forward delete'],
  ['my poll', { body: 'Where?', poll }, mine, 'reply delete'],
  ['a file without words', { body: '' }, mine, 'reply forward delete'],
  ['a lantern', { lantern: true }, theirs, 'reply copy unread report'],
  ['one with buttons', { buttons: [{ id: 'b', label: 'Go' }] }, theirs, 'reply copy unread report'],
] as const)('offers what fits %s', (_, about, circumstances, keys) => {
  const offered = offeredActions(hello(about as Partial<Message>), every, circumstances);
  expect(offered.map(({ key }) => key).join(' ')).toBe(keys);
});

test('a refused reaction takes back itself, and nothing that happened meanwhile', async () => {
  Object.assign(globalThis, { location: { origin: service.address() } });
  // The client takes the service's address when it is loaded.
  jest.resetModules();
  // Required only now, after the reset, so that they load afresh with the address set above and
  // share one set of stores. The imports at the top belong to an earlier load.
  const { startSession, endSessionLocally } = require('@/core/session') as typeof import('@/core/session');
  const { setChatMessages, chatMessages, putMessage } =
    require('@/core/stores/messages') as typeof import('@/core/stores/messages');
  const { useOverlayStack } = require('@/ui/overlays') as typeof import('@/ui/overlays');
  const { react } = require('./react') as typeof import('./react');
  const { token, user } = await service.sessionOf('maya');
  await startSession(token, user, false);
  // The refusal is held under the name 'reaction' until the release below, which leaves time to
  // look at the state in between.
  await service.steer('answer', {
    method: 'PUT',
    path: '/conversations/**',
    status: 403,
    hold: 'reaction',
    body: { message: 'No.' },
  });

  const theo = { emoji: '👍', userIds: ['theo'] };
  const old = hello({ reactions: [theo] });
  setChatMessages('chat', { list: [old], loaded: true, hasMore: false });
  const shown = () => chatMessages('chat').list[0];

  // Not awaited yet: react ends only after its refusal has been shown and answered, further down.
  const done = react(old, '👍');
  expect(shown()?.reactions).toEqual([{ emoji: '👍', userIds: ['theo', user.id] }]);

  // A newer copy arrives without my reaction. The pending one must be laid over it again, giving
  // theo, ines and me.
  putMessage(hello({ body: 'Hello again', reactions: [{ emoji: '👍', userIds: ['theo', 'ines'] }] }));
  expect(shown()?.reactions).toEqual([{ emoji: '👍', userIds: ['theo', 'ines', user.id] }]);
  await service.steer('release', { hold: 'reaction' });
  // The next change of the overlay stack is the refusal dialog opening, which means the reaction
  // has been taken back by then.
  await new Promise((resolve) => useOverlayStack.subscribe(resolve));

  expect(shown()).toMatchObject({
    body: 'Hello again',
    reactions: [{ emoji: '👍', userIds: ['theo', 'ines'] }],
  });
  const [dialog] = useOverlayStack.getState().stack;
  expect(dialog).toMatchObject({ options: { title: "Couldn't react", message: 'No.' } });
  // Answers the dialog, since react waits for it and done would otherwise stay pending.
  if (dialog?.kind === 'confirm') dialog.resolve(true);
  await done;
  await endSessionLocally();
});
