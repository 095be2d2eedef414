import { placePaths, screensAbove } from './navigation';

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

test.each([
  ['/constellations/a/nebula/n', 0],
  ['/constellations/a', 1],
  ['/constellations/b', 2],
  ['/constellations', 3],
  ['/constellations/you', -1],
])('%s is open beneath %i others', (path, above) => {
  const night = [
    { name: 'index' },
    { name: '[cid]/index', params: { cid: 'b' } },
    { name: '[cid]/index', params: { cid: 'a' } },
    { name: '[cid]/nebula/[nid]', params: { cid: 'a', nid: 'n' } },
  ];
  const main = { routes: [{ name: '(tabs)' }, { name: 'constellations', state: { routes: night } }] };
  expect(
    screensAbove(path, {
      routes: [{ name: '__root', state: { routes: [{ name: '(main)', state: main }] } }],
    }),
  ).toBe(above);
});
