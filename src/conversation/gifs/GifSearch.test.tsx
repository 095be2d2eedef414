/*
 * Checks that a quick second tap doesn't send a GIF that has just taken another's place. The
 * search results and the grid are mocked, so the test decides what is found and when.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GifSearch } from './GifSearch';

/**
 * Jest lets a mock factory use an outer variable only if its name begins with `mock`. The mocked
 * hook reads it at each call, so a new value and a rerender swap the results.
 */
let mockFound = { search: '', gifs: [{ id: 'party1', title: 'Party', width: 1, height: 1 }] };
jest.mock('./found', () => ({ useFoundGifs: () => ({ found: mockFound }) }));

// Without a window the list shows nothing that can be pressed.
jest.mock('./TileGrid', () => ({
  TileGrid: ({ items: [first], renderTile }: { items: unknown[]; renderTile: (item: unknown) => unknown }) =>
    renderTile(first),
}));

test('a tap on a GIF sends no other one that was found just then', () => {
  jest.useFakeTimers();
  const pick = jest.fn();
  const { rerender } = render(<GifSearch text="" onText={() => {}} onPick={pick} />);
  const tap = (title: string) => fireEvent.press(screen.getByLabelText(`Send GIF: ${title}`));
  tap('Party');
  expect(pick).toHaveBeenCalledTimes(1);
  mockFound = { search: 'duck', gifs: [{ id: 'duck1', title: 'Duck', width: 1, height: 1 }] };
  rerender(<GifSearch text="duck" onText={() => {}} onPick={pick} />);
  // No time has passed on the fake clock, so this tap is ignored.
  tap('Duck');
  expect(pick).toHaveBeenCalledTimes(1);
  act(() => jest.advanceTimersByTime(500));
  tap('Duck');
  expect(pick).toHaveBeenCalledTimes(2);
});
