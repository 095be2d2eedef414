import { AppState } from 'react-native';
import { emitLive } from '@/core/live/bus';
import type { Conversation, Message } from '@/core/records';
import { useSession } from '@/core/session';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { useQuietHours } from '@/core/stores/quietHours';
import { useStore } from '@/core/stores/store';
import { onHop } from './hops';

const hopped: string[] = [];

beforeAll(() => {
  jest.useFakeTimers({ now: Date.parse('2030-05-01T12:00:00') });
  useSession.setState({ user: { id: 'me' } as never });
  for (const id of ['a', 'b']) onHop(id, () => hopped.push(id));
});
beforeEach(() => {
  pass(10_000);
  hopped.length = 0;
  useStore.setState(useStore.getInitialState());
  useQuietHours.setState(useQuietHours.getInitialState());
  usePhonePrefs.setState(usePhonePrefs.getInitialState());
  jest.restoreAllMocks();
});

const write = (conversationId = 'a', about: Partial<Message> = {}, counts = true) =>
  emitLive('message:new', { message: { conversationId, senderId: 'friend', ...about } as Message, counts });
const pass = (ms: number) => jest.advanceTimersByTime(ms);

test('a burst hops once, after its last message, and only in the chat that it ended in', () => {
  const stop = onHop('b', () => hopped.push('b in the dock'));
  write('a');
  pass(200);
  write('a');
  pass(300);
  write('b');
  pass(469);
  expect(hopped).toEqual([]);
  pass(1);
  expect(hopped).toEqual(['b', 'b in the dock']);

  stop();
  write('b');
  pass(3999);
  expect(hopped).toHaveLength(2);
  write('b');
  pass(470);
  expect(hopped).toHaveLength(3);
});

const chatA = (about: Partial<Conversation>) => ({
  conversations: { a: { id: 'a', ...about } as Conversation },
});

test.each<[string, () => void, boolean?]>([
  [
    'a mute that has run out',
    () => useStore.setState(chatA({ mutedUntil: '2001-01-01T00:00:00.000Z' })),
    true,
  ],
  ['a muted chat', () => useStore.setState(chatA({ mutedUntil: '2100-01-01T00:00:00.000Z' }))],
  ['the chat on screen', () => useStore.setState({ viewing: 'a' })],
  ['do not disturb', () => useStore.setState({ myStatus: { status: 'dnd' } as never })],
  ['quiet hours', () => useQuietHours.setState({ quiet: { from: '00:00', to: '23:59' } })],
  ['hops turned off', () => usePhonePrefs.setState({ hops: false })],
  [
    'the app in the background',
    () => jest.spyOn(AppState, 'currentState', 'get').mockReturnValue('background'),
  ],
])('%s', (_, arrange, hops = false) => {
  arrange();
  write();
  pass(470);
  expect(hopped).toEqual(hops ? ['a'] : []);
});

test.each<[string, Partial<Message>, boolean]>([
  ['my own message from another device', { senderId: 'me' }, true],
  ['a missed call', { event: { type: 'call', status: 'missed' } as never }, true],
  ['a message that was read at once', {}, false],
])('%s', (_, about, counts) => {
  write('a', about, counts);
  pass(470);
  expect(hopped).toEqual([]);
});
