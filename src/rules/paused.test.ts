/*
 * Checks which response bodies count as a pause notice, and what replaces details that can't be
 * used.
 */
import { pausedFrom } from './paused';

const DEFAULT = 'Quivel is paused for maintenance. Back soon.';

// A blank message or one of 301 characters gives way to the default, while a usable one keeps its
// outer spaces.
test.each([
  [{ error: 'paused' }, DEFAULT],
  [{ error: 'paused', message: '   ' }, DEFAULT],
  [{ error: 'paused', message: 'x'.repeat(301) }, DEFAULT],
  [{ error: 'paused', message: ' Back at nine ' }, ' Back at nine '],
])('%j', (body, message) => {
  expect(pausedFrom(body)).toEqual({ message, since: null });
});

// The error code has to match in case too.
test('only a paused body makes a notice', () => {
  expect(pausedFrom({ error: 'Paused' })).toBeNull();
  expect(pausedFrom(undefined)).toBeNull();
});

test('a since text of more than 40 characters is dropped', () => {
  expect(pausedFrom({ error: 'paused', since: 'x'.repeat(40) })?.since).toBe('x'.repeat(40));
  expect(pausedFrom({ error: 'paused', since: 'x'.repeat(41) })?.since).toBeNull();
});
