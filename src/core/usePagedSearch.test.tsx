/*
 * Checks how `usePagedSearch` joins pages, and which answers it takes once the wanted text has
 * changed. The helper renders the hook with a fake `ask` whose calls the test ends itself, through
 * `answer` or `refuse`. The steps within a test build on one another, so their order matters.
 */
import { renderHook } from '@testing-library/react-native';
import { settle, slowCall } from '../../test/slowCall';
import { emitLive } from './live/bus';
import { usePagedSearch } from './usePagedSearch';

const idOf = (result: string) => result;

/** Somebody types "cat". */
async function searching(about: string) {
  const call = slowCall<{ results: string[]; hasMore: boolean }>();
  const { result, rerender } = renderHook(
    (wanted: string | null) => usePagedSearch({ about, wanted, pauseMs: 10, ask: call.ask, idOf }),
    { initialProps: 'cat' },
  );
  await settle(() => {});
  return {
    ...call,
    // A function, because `result.current` is replaced when the hook renders again.
    search: () => result.current,
    type: async (text: string | null) => {
      rerender(text);
      await settle(() => {});
    },
  };
}

test('a page joins what was found, whether its first try fails or brings some again', async () => {
  const { ask, answer, refuse, search } = await searching('pets');
  await answer({ results: ['a', 'b'], hasMore: true });
  // Two presses before the page is there ask once: the calls checked at the end hold just two for
  // the page after `a` and `b`, the refused one and its retry.
  await settle(() => {
    search().more?.();
    search().more?.();
  });
  await refuse('Not now.');
  expect(search()).toMatchObject({ results: ['a', 'b'], problem: undefined, problemOfMore: 'Not now.' });
  await settle(() => search().tryAgain());
  // `b` comes a second time and is kept once, in its first place.
  await answer({ results: ['b', 'c'], hasMore: false });
  expect(search()).toMatchObject({ results: ['a', 'b', 'c'], more: undefined, problemOfMore: undefined });
  expect(ask.mock.calls).toEqual([
    ['cat', []],
    ['cat', ['a', 'b']],
    ['cat', ['a', 'b']],
  ]);
});

test('whoever types on keeps what was found until the next answer, and never sees a late one', async () => {
  const { answer, refuse, search, type } = await searching('dogs and cats');
  await answer({ results: ['cat'], hasMore: true });
  await settle(() => search().more?.());
  await type('cats');
  await answer({ results: ['late'], hasMore: true });
  expect(search()).toMatchObject({ results: ['cat'], of: 'cat', isSearching: true, more: undefined });

  await refuse('Not now.');
  expect(search()).toMatchObject({ results: ['cat'], isSearching: false, problem: 'Not now.' });
  await settle(() => emitLive('connected', undefined));
  // Null empties the results at once, and an answer given afterwards must not bring them back.
  await type(null);
  await answer({ results: ['late'], hasMore: false });
  expect(search()).toMatchObject({ results: undefined, isBehind: false, problem: undefined });
});
