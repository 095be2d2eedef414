/*
 * Checks that ids such as "constructor" find nothing in a wrapped store unless they were put in,
 * and that an unchanged state notifies no subscriber.
 */
import { create } from 'zustand';
import { findsOwnKeys } from './ownKeys';

type State = { chats: Record<string, { name: string }>; count: number };

test('finds only what was put in, before and after every kind of change', () => {
  const initial: State = { chats: {}, count: 0 };
  const useChats = findsOwnKeys(create<State>()(() => initial));
  // In an ordinary object, the first three ids would find inherited, truthy values.
  const found = () =>
    ['constructor', '__proto__', 'toString', 'a'].filter((id) => useChats.getState().chats[id]);
  expect(found()).toEqual([]);
  useChats.setState({ chats: { a: { name: 'A' } } });
  expect(found()).toEqual(['a']);
  // The spread makes an ordinary object again, so the wrapper has to strip the prototype at every
  // change, not just once.
  useChats.setState(({ chats }) => ({ chats: { ...chats } }));
  expect(found()).toEqual(['a']);
  expect(useChats.getState()).toMatchObject({ count: 0 });
  useChats.setState({ ...initial, chats: {} }, true);
  expect(found()).toEqual([]);
});

test('a change that changes nothing wakes nobody', () => {
  const useChats = findsOwnKeys(create<State>()(() => ({ chats: {}, count: 0 })));
  const woken = jest.fn();
  useChats.subscribe(woken);
  useChats.setState((state) => state);
  expect(woken).not.toHaveBeenCalled();
});
