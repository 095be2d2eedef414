/*
 * Renders the toast once and then changes the stores it reads, step by step. The wait set to 1
 * lasts until the last step, so the order of the steps matters.
 */
import { act, render, screen } from '@testing-library/react-native';
import { showToast } from '@/calls/engine/useCall';
import { usePatience } from '@/core/patience';
import { cxSay } from '@/core/stores/constellations';
import { LayerRoot } from '@/ui/layers';
import { NightToast } from './NightToast';

test('a long wait is told until its answer, unless there is something else to say, also by a call', async () => {
  render(
    <LayerRoot>
      <NightToast />
    </LayerRoot>,
  );
  // Tells whether the waiting text is on screen, not which other text is. The change runs inside
  // `act`, so that the render it causes is done before the query.
  const isTold = async (change: () => void) => {
    await act(async () => change());
    return screen.queryByText('One moment…') !== null;
  };
  const wait = (waiting: number) => () => usePatience.setState({ waiting });
  expect(await isTold(() => cxSay('It’s full.'))).toBe(false);
  expect(await isTold(wait(1))).toBe(true);
  // As `runDetail` does with the reason of an earlier refusal.
  expect(await isTold(() => cxSay(null))).toBe(true);
  expect(await isTold(() => showToast("Your camera didn't start."))).toBe(false);
  expect(await isTold(() => cxSay('You were removed.'))).toBe(false);
  expect(await isTold(() => cxSay(null))).toBe(true);
  expect(await isTold(wait(0))).toBe(false);
});
