/*
 * Checks with fake timers when `onDraw` listeners hear of changes: `drawTogether` changes the
 * store at once but draws at most once in 200 ms, while a plain `setState` draws right away.
 */
import { drawTogether, onDraw, useStore } from './store';

const typing = (name: string) => useStore.setState({ typing: { chat: { [name]: 1 } } });
const whoTypes = (state = useStore.getState()) => Object.keys(state.typing.chat ?? {}).join();

test('changes that come quickly are true at once, and drawn together', () => {
  jest.useFakeTimers();
  const drawn: string[] = [];
  const stop = onDraw((now, before) => drawn.push(`${whoTypes(before)} > ${whoTypes(now)}`));

  drawTogether(() => typing('ada'));
  expect(drawn).toEqual([' > ada']);
  drawTogether(() => typing('ben'));
  drawTogether(() => typing('cleo'));
  expect([whoTypes(), drawn.length]).toEqual(['cleo', 1]);
  // The timer draws through `drawTogether`, which starts another 200 ms: so dana has to wait
  // below.
  jest.advanceTimersByTime(200);
  expect(drawn.slice(1)).toEqual(['ada > cleo']);

  // What the user does doesn't wait, and brings what does.
  drawTogether(() => typing('dana'));
  typing('me');
  expect(drawn.slice(2)).toEqual(['cleo > me']);
  jest.advanceTimersByTime(1000);
  expect(drawn).toHaveLength(3);
  stop();
});
