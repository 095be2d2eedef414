/*
 * Takes Later through a failed load, a retry and a second mounting, with the same `load`
 * throughout, because what was loaded is kept by that function.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Later } from './Later';

const arrived = { Games: () => <Text>Chess</Text> };

test('what could not be loaded says so, can be tried again, and is there at once the next time', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  // Only the first call is rejected; those after it bring the code.
  const load = jest.fn(async () => arrived).mockRejectedValueOnce(new Error('offline'));
  const games = (
    <Later load={load} title="Games">
      {({ Games }) => <Games />}
    </Later>
  );
  render(games);
  expect(screen.getByRole('header', { name: 'Games' })).toBeTruthy();
  // Lets the rejection arrive and the state it sets be drawn.
  await act(async () => {});
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await act(async () => {});
  expect(screen.getByText('Chess')).toBeTruthy();

  screen.unmount();
  render(games);
  expect(screen.getByText('Chess')).toBeTruthy();
  // One failure and one success: the second mounting asked for nothing.
  expect(load).toHaveBeenCalledTimes(2);
});
