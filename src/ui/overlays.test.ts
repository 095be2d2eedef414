/*
 * Checks that each overlay's promise gets its own answer, whatever else is stacked above or
 * beneath. The tests share one stack and have to leave it empty.
 */
import {
  answerChoice,
  answerConfirm,
  askUntil,
  chooseFrom,
  confirm,
  dismissTopOverlay,
  inform,
  useOverlayStack,
} from './overlays';

const top = () => useOverlayStack.getState().stack.at(-1);

/** What the promise gave, or "waiting". */
const now = <T>(promise: Promise<T>) => Promise.race([promise, Promise.resolve().then(() => 'waiting')]);

test('a second tap on an answered dialog leaves the one beneath waiting', async () => {
  const choice = chooseFrom([{ key: '', label: 'None' }]);
  const question = confirm({ title: 'Sure?' });
  const drawn = top();
  if (drawn?.kind !== 'confirm') throw new Error('the newest is on top');
  answerConfirm(drawn, true);
  // The first answer has taken the entry off the stack, so this one finds no such id and must not
  // fall through to the sheet.
  answerConfirm(drawn, true);
  expect(await question).toBe(true);
  expect(await now(choice)).toBe('waiting');

  const sheet = top();
  if (sheet?.kind !== 'sheet') throw new Error('the sheet came back');
  answerChoice(sheet, '');
  expect(await choice).toBe('');
});

test('dismissing answers none, false, and lets a message go', async () => {
  const choice = chooseFrom([]);
  const question = confirm({ title: 'Sure?' });
  const message = inform('Done');
  // From the top down: the message, the question, the sheet. The last call finds nothing and says
  // so.
  expect([dismissTopOverlay(), dismissTopOverlay(), dismissTopOverlay()]).toEqual([true, true, true]);
  expect(dismissTopOverlay()).toBe(false);
  expect(await Promise.all([choice, question, message])).toEqual([null, false, undefined]);
});

test('a question goes with its reason, and no other one does', async () => {
  let gone = () => {};
  const question = askUntil(
    (run) => {
      // Kept so that the test decides when the reason is gone.
      gone = run;
      return () => {};
    },
    () => confirm({ title: 'Stop watching?' }),
  );
  const later = confirm({ title: 'Sure?' });
  // The later dialog is on top now, so the question has to be found by its entry, not by its
  // place.
  gone();
  expect([await question, await now(later)]).toEqual([false, 'waiting']);
  // Clears the later dialog, which the next test would otherwise count.
  dismissTopOverlay();
});

test('whoever waits for an answer can ask again at once', async () => {
  const next = confirm({ title: 'First?' }).then(() => confirm({ title: 'Second?' }));
  dismissTopOverlay();
  // One turn is enough for the first answer to arrive and the second question to be pushed.
  await Promise.resolve();
  expect(useOverlayStack.getState().stack).toHaveLength(1);
  dismissTopOverlay();
  expect(await next).toBe(false);
});
