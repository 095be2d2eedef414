import { cfxJoinCodeIn, cfxJoinPage } from './gameServers';

test.each([
  ['cfx.re/join/abc123', 'abc123'],
  ['come (HTTPS://cfx.re/join/ABCD)!', 'abcd'],
  ['see <http://cfx.re/join/abcd>', 'abcd'],
  ['join cfx.re/join/abcd, now', 'abcd'],
  ['xcfx.re/join/abcd', null],
  ['cfxxre/join/abcd', null],
  ['cfx.re/join/abcd_', null],
  ['cfx.re/join/abc', null],
  [`cfx.re/join/${'a'.repeat(13)}`, null],
  ['cfx.re/join/abcd/x then cfx.re/join/efgh', 'efgh'],
])('the join code in %j', (text, code) => {
  expect(cfxJoinCodeIn(text)).toBe(code);
});

test('addresses of a server', () => {
  expect(cfxJoinPage('abcd')).toBe('https://cfx.re/join/abcd');
});
