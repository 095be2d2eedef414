/*
 * Pins exact results of the star hash and the role colours, so that a changed constant shows up
 * here.
 */
import { hexA, roleNight } from '@/rules';
import { starPlaces } from './starPlaces';

test.each([
  [
    'abc',
    [
      { left: 20, top: 17 },
      { left: 112, top: 38 },
      { right: 48, top: 13 },
    ],
  ],
  [
    'constellation',
    [
      { left: 7, top: 10 },
      { left: 63, top: 34 },
      { right: 38, top: 9 },
    ],
  ],
])('the banner stars of %s stay where they are', (id, places) => {
  // 'abc' hashes to 108966: shifted right by 3 that is 13620, which modulo 20 is 0, so the first
  // star's left is 30 + 0 - 10 = 20.
  expect(starPlaces(id, 300)).toEqual(places);
});

test('role colours: unknown ones are gray, the owner is always ember', () => {
  expect(roleNight('beige')).toEqual({ text: '#f5ede6', dot: '#f5ede6', badgeBg: 'rgba(245,237,230,0.16)' });
  expect(roleNight('violet', true)).toEqual({
    text: '#ffb347',
    dot: '#ffb347',
    badgeBg: hexA('ffb347', 0.16),
  });
});
