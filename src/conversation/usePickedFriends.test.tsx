/*
 * Checks, with friends put straight into the store, that the picked ids follow the friends list.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { Friend } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { person } from '../../test/records';
import { usePickedFriends } from './usePickedFriends';

const [ann, bert] = [person('ann', 'Ann') as Friend, person('bert', 'Bert') as Friend];
const befriend = (...friends: Friend[]) =>
  act(() => useStore.setState((s) => ({ friends: { ...s.friends, friends } })));

test('whoever ends the friendship is no longer picked, and can be picked again', () => {
  befriend(ann, bert);
  const { result } = renderHook(usePickedFriends);
  const pick = (friend: Friend) => act(() => result.current[1](friend));
  pick(ann);
  pick(bert);
  befriend(ann);
  expect(result.current[0]).toEqual(['ann']);
  // Toggling starts from the ids still shown, `['ann']`, so it leaves none and bert's old id goes
  // too: his return doesn't pick him.
  pick(ann);
  befriend(ann, bert);
  expect(result.current[0]).toEqual([]);
  pick(bert);
  expect(result.current[0]).toEqual(['bert']);
});
