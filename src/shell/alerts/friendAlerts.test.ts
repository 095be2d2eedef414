/*
 * Checks when an alert about a friend appears, when it makes a sound and what takes it away again.
 * The tests send live events or change the stores, as the app would, and read the name in the
 * alert store; nothing is rendered. The listeners are started once for all tests, so the stores
 * they look at are put back before each one. Time is faked, and moves only where a test moves it.
 */
import { useCall } from '@/calls/engine/useCall';
import { playSound } from '@/core/device/sounds';
import { emitLive } from '@/core/live/bus';
import type { Call, Friend, MyStatus, Person, SessionUser } from '@/core/records';
import { endSessionLocally, startSession } from '@/core/session';
import { useQuietHours } from '@/core/stores/quietHours';
import { useSocial } from '@/core/stores/social';
import { useStore } from '@/core/stores/store';
import { inForeground } from '@/platform/foreground';
import { chat } from '../../../test/records';
import { startFriendAlerts, useFriendAlert } from './friendAlerts';

jest.mock('@/core/device/sounds', () => ({ playSound: jest.fn(), vibrate: jest.fn() }));
jest.mock('@/platform/foreground', () => ({ inForeground: jest.fn(), onForegroundChange: jest.fn() }));

const theo: Person = { id: 'theo', username: 'theo', displayName: 'Theo', avatarVersion: null };
const lena: Person = { ...theo, id: 'lena', displayName: 'Lena' };

const comesOnline = (user: Person) => emitLive('friend:online', user);
/**
 * Unlike the other event, this one carries only an id, not the person.
 */
const isFree = (userId: string) => emitLive('hang:ping', { userId, until: '2030-01-01T00:00:00Z' });
const shown = () => useFriendAlert.getState().alert?.user.displayName;

startFriendAlerts();

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(playSound).mockClear();
  jest.mocked(inForeground).mockReturnValue(true);
  useFriendAlert.setState({ alert: null });
  useCall.setState({ call: null });
  useQuietHours.setState({ quiet: null });
  // Theo is the only friend. Lena is none, which the test about being announced as free relies on.
  useStore.setState({
    myStatus: null,
    viewing: null,
    friends: { friends: [theo as Friend], incoming: [], outgoing: [], blocked: [] },
  });
});

// Each row gives a circumstance, the name then shown and the number of sounds. Not wanting to be
// disturbed only silences the alert, while quiet hours and the rows after them keep it from
// appearing at all.
test.each([
  ['usually', () => {}, 'Theo', 1],
  [
    'while I am not to be disturbed',
    () => useStore.setState({ myStatus: { status: 'dnd' } as MyStatus }),
    'Theo',
    0,
  ],
  [
    'in quiet hours',
    () => useQuietHours.setState({ quiet: { from: '00:00', to: '23:59', tz: 'UTC', calls: true } }),
    undefined,
    0,
  ],
  [
    'from somebody I am talking to, who had lost the connection',
    () => useCall.setState({ call: { members: [{ userId: 'theo', state: 'joined' }] } as Call }),
    undefined,
    0,
  ],
  [
    'from somebody whose chat is on screen',
    () =>
      useStore.setState({ viewing: 'chat', conversations: { chat: chat({ id: 'chat', partner: theo }) } }),
    undefined,
    0,
  ],
  ['while the app is away', () => jest.mocked(inForeground).mockReturnValue(false), undefined, 0],
])('%s', (_, given, name, sounds) => {
  // Noon in UTC lies inside the quiet hours of that row, 00:00 to 23:59, whatever the real time
  // is.
  jest.setSystemTime(new Date('2030-01-01T12:00:00Z'));
  given();
  comesOnline(theo);
  expect(shown()).toBe(name);
  expect(playSound).toHaveBeenCalledTimes(sounds);
});

test('each alert has its own time, and only friends are announced as free', () => {
  comesOnline(theo);
  jest.advanceTimersByTime(2000);
  comesOnline(lena);
  // At 6400 ms Lena's alert is 4400 old and still there, though Theo's, from 0, would be over by
  // now: his time mustn't end hers. At 6600 hers is 4600 old and gone.
  jest.advanceTimersByTime(4400);
  expect(shown()).toBe('Lena');
  jest.advanceTimersByTime(200);
  // Nothing may appear for Lena, as she isn't among the friends. Theo's, below, is still there
  // after 14,900 ms and gone after 15,100: being free is shown for longer than coming online.
  isFree('lena');
  expect(shown()).toBeUndefined();
  isFree('theo');
  jest.advanceTimersByTime(14_900);
  expect(shown()).toBe('Theo');
  jest.advanceTimersByTime(200);
  expect(shown()).toBeUndefined();
});

test('whoever is free is called once: the alert would lie over the call', () => {
  isFree('theo');
  // A call with somebody else leaves the alert alone. One with Theo takes it away as soon as it
  // rings, before he has joined.
  useCall.setState({ call: { members: [{ userId: 'lena', state: 'ringing' }] } as Call });
  expect(shown()).toBe('Theo');
  useCall.setState({ call: { members: [{ userId: 'theo', state: 'ringing' }] } as Call });
  expect(shown()).toBeUndefined();
});

test('whoever is no longer free is not offered for a call', () => {
  const free = { userId: 'theo', until: '2030-01-01T00:00:00Z' };
  isFree('theo');
  // Lena's leaving the list must not touch Theo's alert; only when he is missing from it himself
  // does it go.
  useSocial.setState({ hanging: [free, { ...free, userId: 'lena' }] });
  useSocial.setState({ hanging: [free] });
  expect(shown()).toBe('Theo');
  useSocial.setState({ hanging: [] });
  expect(shown()).toBeUndefined();
});

test('an alert goes once the chat is opened that says the same: it would lie over its header', () => {
  useStore.setState({
    conversations: {
      theirs: chat({ id: 'theirs', partner: theo }),
      other: chat({ id: 'other', partner: lena }),
    },
  });
  comesOnline(theo);
  // Another friend's chat says nothing about Theo, so opening it changes nothing.
  useStore.setState({ viewing: 'other' });
  expect(shown()).toBe('Theo');
  useStore.setState({ viewing: 'theirs' });
  expect(shown()).toBeUndefined();
});

test('an alert goes with the user whom it was for', async () => {
  await startSession('token', { id: 'maya', username: 'maya', displayName: 'Maya' } as SessionUser, false);
  comesOnline(theo);
  // The fake clock hasn't moved since the alert came, so it is the end of the session that clears
  // it, not its own time.
  await endSessionLocally();
  expect(shown()).toBeUndefined();
});
