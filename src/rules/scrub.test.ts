/*
 * Checks which parts of an error text are replaced and which stay, then that the cut to the limit
 * follows the replacing, and that long repetitive input stays cheap.
 */
import { workOf } from '../../test/work';
import { scrubError } from './scrub';

const UUID = '0a1b2c3d-0a1b-2c3d-4e5f-0a1b2c3d4e5f';

test.each([
  ['no ana.lu+x@mail.example.org, sorry', 'no <email>, sorry'],
  ['a@b.com_c@d.org @e.org', '<email><email> @e.org'],
  [`chat ${UUID} gone`, 'chat <id> gone'],
  [`Bearer ${'x'.repeat(40)}`, '<token>'],
  [`${'x'.repeat(31)} ${'7'.repeat(32)}`, `${'x'.repeat(31)} <token>`],
  ['12345 123456 a123456', '12345 <number> a123456'],
  ['/home/ana/logs', '/home/<user>/logs'],
  ['C:\\Users\\Ana\\logs', 'C:\\Users\\<user>\\logs'],
  ['no https://q.example/qr-login/AbCdEfGhIjKlMnOpQrSt_-', 'no https://q.example/qr-login/<code>'],
  ['/i/maya-a9xw2 is gone', '/i/<code> is gone'],
  ['/x?a=1&KEY=abc&b=2', '/x?a=1?<hidden>&b=2'],
])('%s', (text, scrubbed) => {
  expect(scrubError(text, 300)).toBe(scrubbed);
});

test('the cut comes last, so a secret across it is gone', () => {
  // The dashes fill 290 of the 300 characters. Cutting first would leave ten letters, too few to
  // count as a token, whereas "<token>" brings the text to 297 and fits whole.
  expect(scrubError(`${'- '.repeat(145)}${'x'.repeat(700)}`, 300)).toBe(`${'- '.repeat(145)}<token>`);
});

test('long runs take no time', () => {
  const work = workOf(() => {
    for (const run of ['a', '@', '.a', 'a@', 'Bearer ', ' ', '1', '-', '/home'])
      scrubError(`${run.repeat(100_000)}!`, 300);
  });
  // The bound covers all nine runs together.
  expect(work).toBeLessThan(2000);
});
