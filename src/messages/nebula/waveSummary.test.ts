/*
 * Checks the line about who waved; ids stand in for names, and "me" is the viewer.
 */
import { waveSummary } from './waveSummary';

test.each([
  ['', ''],
  ['me', ''],
  ['Ana', 'Ana waved'],
  ['Ana me', 'You and Ana waved'],
  ['Ana Ben', 'Ana and 1 other waved'],
  ['me Ana Ben Cleo', 'You, Ana and 2 others waved'],
])('wavers "%s": "%s"', (wavers, summary) => {
  expect(waveSummary(wavers.split(' ').filter(Boolean), 'me', (id) => id)).toBe(summary);
});
