/*
 * Checks `excerptOf` with the three parts joined into one string, the match in square brackets.
 */
import { excerptOf } from './excerpt';

const x = (count: number) => 'x'.repeat(count);

// In the middle case “fox” begins at 61, so the cut falls at 25 and leaves 35 x and the space.
test.each([
  ['near the start', 'Shall we MEET there?', 'meet', 'Shall we [MEET] there?'],
  ['in the middle', `${x(60)} fox ${x(90)}`, 'fox', `…${x(35)} [fox] ${x(69)}…`],
  ['over lines', 'one\n\ntwo   three four', 'two  three', 'one [two three] four'],
  ['not at all', x(200), 'fox', `${x(120)}[]`],
  ['after letters that grow when small', 'İİİ fox', 'fox', 'İİİ [fox]'],
  ['beside emoji that a cut would halve', `🦊${x(35)}fox${x(69)}🦊`, 'fox', `…${x(35)}[fox]${x(69)}…`],
])('picks out what was found %s', (_, body, query, expected) => {
  const { before, match, after } = excerptOf(body, query);
  expect(`${before}[${match}]${after}`).toBe(expected);
});
