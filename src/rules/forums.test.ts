import { threadTitleFrom } from './forums';

test.each([
  [' \n\n ', 'Thread'],
  ['Who is\r\n  in?', 'Who is in?'],
  ['x'.repeat(60), 'x'.repeat(60)],
  ['x'.repeat(61), `${'x'.repeat(57)}…`],
  [`${'x'.repeat(56)} yyyyy`, `${'x'.repeat(56)}…`],
  [`${'x'.repeat(56)}😀😀😀`, `${'x'.repeat(56)}…`],
])('the title from %j', (message, title) => {
  expect(threadTitleFrom(message)).toBe(title);
});
