import { placePaths } from './navigation';

test('a nebula is reached through the screens above it, in a wide window beside them', () => {
  const place = { constellationId: 'a', nebulaId: 'n' };
  expect(placePaths(place, false)).toEqual([
    '/constellations',
    '/constellations/a',
    '/constellations/a/nebula/n',
  ]);
  expect(placePaths({ ...place, nebulaId: null }, false)).toHaveLength(2);
  const params = { cid: 'a', nebula: 'n' };
  expect(placePaths(place, true)).toEqual([{ pathname: '/constellations/[cid]', params }]);
});
