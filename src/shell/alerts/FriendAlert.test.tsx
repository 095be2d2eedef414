/*
 * Checks that a press on Call is ignored just after one friend's alert has taken the place of
 * another's, and that it works once the new alert has stood for a while.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { startCallWith } from '@/calls/engine/enter';
import type { Person } from '@/core/records';
import { FriendAlert } from './FriendAlert';
import { useFriendAlert } from './friendAlerts';

jest.mock('@/calls/engine/enter', () => ({ startCallWith: jest.fn() }));

const theo: Person = { id: 'theo', username: 'theo', displayName: 'Theo', avatarVersion: null };
const lena: Person = { ...theo, id: 'lena', displayName: 'Lena' };

test('who is free just now calls nobody but the one whom they saw', () => {
  jest.useFakeTimers();
  const tell = (key: number, user: Person) =>
    act(() => useFriendAlert.setState({ alert: { key, user, text: 'is free to hang', hang: true } }));
  const call = (name: string) => fireEvent.press(screen.getByRole('button', { name: `Call ${name}` }));
  render(<FriendAlert />);
  tell(1, theo);
  // Theo's alert has had its second, so what blocks the next press can only be the change to Lena.
  act(() => jest.advanceTimersByTime(1000));
  tell(2, lena);
  call('Lena');
  expect(startCallWith).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(1000));
  call('Lena');
  expect(startCallWith).toHaveBeenCalledWith('lena', false);
});
