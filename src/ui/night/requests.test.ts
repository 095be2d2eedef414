/*
 * Checks how typed answers settle the promises of text questions, and where a menu lands around
 * its anchor. The question tests share one store: asking fills `pending`, and answering must
 * settle the promise and uncover whatever waits beneath. The menu tests are plain arithmetic on a
 * fixed window and touch no store.
 */
import { askPassword, askText, submitText, useAskText } from './askText';
import { type MenuItem, placeMenu } from './contextMenu';

/**
 * Plays the user on whichever question is pending at the time of the call. Null cancels directly,
 * while text goes through `submitText`, whose result is returned so that a test can await it.
 */
function answerWith(typed: string | null) {
  const { pending } = useAskText.getState();
  if (typed === null) pending?.answer(null);
  else if (pending) return submitText(pending, typed);
}

test.each([
  ['spaces round a text go', () => askText('Name'), '  two words ', 'two words'],
  ['a blank text is no answer', () => askText('Name'), '  ', null],
  ['a blank text can be one', () => askText('Reason', { allowEmpty: true }), '  ', ''],
  ['cancelled is never an answer', () => askText('Reason', { allowEmpty: true }), null, null],
  ['a password keeps its spaces', () => askPassword(), ' secret ', ' secret '],
  ['no password is no answer', () => askPassword(), '', null],
])('%s', async (_, ask, typed, expected) => {
  const answer = ask();
  answerWith(typed);
  expect(await answer).toBe(expected);
  // The store outlives each case, so a question left here would lie beneath the next one.
  expect(useAskText.getState().pending).toBeNull();
});

test('a question stays until its answer has worked', async () => {
  // The first submission takes false and is refused, the second takes true and settles the
  // promise.
  const taken = [false, true];
  const answer = askText('Name', { use: async () => taken.shift() ?? true });
  await answerWith('refused');
  expect(useAskText.getState().pending).not.toBeNull();
  await answerWith(' accepted ');
  expect(await answer).toBe('accepted');
});

test('a prompt waits beneath a newer one, and a late tap on that does nothing', async () => {
  const older = askText('First');
  const newer = askText('Second');
  // Kept from before the answer, as a button still on screen would keep it.
  const second = useAskText.getState().pending;
  answerWith('answer');
  expect(await newer).toBe('answer');
  // By now the older question is pending. Were this to reach it, 'late' would be its answer
  // instead of 'first'.
  second?.answer('late');
  answerWith('first');
  expect(await older).toBe('first');
});

const items = (count: number): MenuItem[] =>
  Array.from({ length: count }, (_, at) => ({ key: String(at), label: 'Item' }));

test.each([
  ['pulls the preview up to stand below it', 600, 5, { preview: 424, top: 518, maxHeight: 254 }],
  ['stands below as long as it fits', 600, 12, { preview: 74, top: 168, maxHeight: 604 }],
  ['covers only the end of what is too high to stand above it', 600, 14, { preview: 32, top: 72 }],
  [
    'covers the preview when nothing else is left, and scrolls',
    600,
    20,
    { preview: 32, top: 32, maxHeight: 740 },
  ],
  ['leaves the preview where there is room', 100, 5, { preview: 100, top: 194 }],
  ['goes above what has no preview and stays where it is', 600, 5, { top: 336 }, null],
  ['stands below that as long as it fits', 100, 5, { top: 194 }, null],
])('a menu %s', (_, y, count, expected, preview: string | null = 'message') => {
  // The anchor ends at y + 80 and the menu starts 14 below: 100 + 80 + 14 = 194. Where a maxHeight
  // is expected, top + maxHeight is 772, as in 518 + 254.
  const request = { anchor: { x: 14, y, w: 360, h: 80 }, preview, items: items(count) };
  const window = { width: 390, height: 800, top: 24, bottom: 16 };
  expect(placeMenu(request, window)).toMatchObject({ left: 18, width: 354, ...expected });
});
