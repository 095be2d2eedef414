/*
 * Tests how rows and places turn into each other, and what `saveOrder` and `moveCategory` do while
 * answers are held back or refused. The first two tests call `placesIn` and `rowsOf` directly; the
 * others sign clients in to a local service, which can hold a layout answer under a name until
 * `release`. In between, `loadDetail` brings the service's state, which must not wipe out a move
 * that is still waiting.
 */
import type { Category, ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { wait } from '@/core/wait';
import { eventually, localService } from '../../../test/client';
import { placesIn, rowsOf } from './layout';

const { steer, signIn } = localService();

test.each([
  ['above the first header', ['a', 'cat:x', 'b', 'cat:y'], { a: null, b: 'x' }],
  ['right under a header', ['cat:x', 'b', 'a', 'cat:y'], { a: 'x', b: 'x' }],
  ['under the last header', ['cat:x', 'cat:y', 'b', 'a'], { a: 'y', b: 'y' }],
  ['where there are no categories', ['b', 'a'], { a: null, b: null }],
])('a nebula dropped %s', (_, rows, places) => {
  // A nebula belongs to the nearest header above it, or to none. Headers give no place of their
  // own, as the result has just a and b.
  const placed = placesIn(rows);
  expect(Object.fromEntries(placed.map(({ id, categoryId }) => [id, categoryId]))).toEqual(places);
});

test('empty categories keep their place, and nebulas of a category that is gone stand first', () => {
  const at = (position: number, id: string, categoryId = '') => ({ id, position, categoryId }) as Nebula;
  const categories = [{ id: 'y', position: 1 } as Category, { id: 'x', position: 0 } as Category];
  // Both lists go in unsorted: x comes before y by position, and so does a (0) before b (2). x has
  // no nebulas and still gets its header.
  const rows = rowsOf({ categories, nebulas: [at(2, 'b', 'y'), at(1, 'lost', 'gone'), at(0, 'a', 'y')] });
  expect(rows.map(({ id }) => id)).toEqual(['lost', 'cat:x', 'cat:y', 'a', 'b']);
});

test('a new order shows at once, whatever comes live meanwhile, and a refused one goes back', async () => {
  const { constellations } = await steer<{ constellations: [string] }>('seed', {
    people: [{ username: 'gardener' }],
    constellations: [{ name: 'Garden', owner: 'gardener', template: 'gaming' }],
  });
  const [cid] = constellations;
  const me = await signIn('gardener');
  const here = () => me.useCx.getState().details[cid];
  await me.loadDetail(cid);
  const order = () => {
    const c = here();
    return c ? rowsOf(c).map(({ id }) => id) : [];
  };
  const before = order();
  const first = here();
  if (!first) throw new Error('Nothing was loaded.');
  // A header never moves, so the first nebula goes to the end.
  const [header = '', nebula = '', ...others] = before;
  const wanted = [header, ...others, nebula];

  const layout = { method: 'PUT', path: '/constellations/*/layout' };
  await steer('answer', { ...layout, hold: 'refused', status: 403, body: { message: 'Not now.' } });
  // Not awaited, as its answer is held; the load that follows comes before the release, and
  // `wanted` must show all the same.
  const refused = me.saveOrder(first, wanted);
  await me.loadDetail(cid);
  expect(order()).toEqual(wanted);
  await steer('release', { hold: 'refused' });
  await refused;
  expect([order(), me.useCx.getState().toast]).toEqual([before, 'Not now.']);

  // Taken out of a category that nobody else sees, it's still theirs.
  await me.cx.categoryVisibility(cid, header.replace('cat:', ''), 'roles', []);
  // What is loaded after the refusal may be as old as that.
  const isClosed = () => here()?.categories.some(({ visibility }) => visibility === 'roles');
  await eventually(async () => {
    await me.loadDetail(cid);
    expect(isClosed()).toBe(true);
  });
  // Not awaited before the next check: the order must be there at once, and with it the lock of
  // the closed category, taken along by the nebula.
  const saving = me.saveOrder(here() ?? first, wanted);
  const gate = () => here()?.nebulas.find(({ id }) => id === nebula)?.visibility;
  expect([order(), gate()]).toEqual([wanted, 'roles']);
  await saving;
  await me.loadDetail(cid);
  expect([order(), gate()]).toEqual([wanted, 'roles']);
});

const open = async (username: string, cid: string) => {
  const client = await signIn(username);
  await client.loadDetail(cid);
  const here = () => client.useCx.getState().details[cid] as ConstellationDetail;
  const names = () => rowsOf(here()).map(({ nebula, category }) => (nebula ?? category).name);
  const drag = (name: string, place: number) => {
    const ids = rowsOf(here()).map(({ id }) => id);
    // The inner splice runs first, so `place` counts in the list without the dragged row: in a
    // list of 7, place 6 is the end.
    ids.splice(place, 0, ...ids.splice(names().indexOf(name), 1));
    return client.saveOrder(here(), ids);
  };
  return { ...client, here, names, drag };
};

test.each([
  ['saved', {}, 0, 'more-4 More more-2 more-3 more-1 General general'],
  ['refused', { status: 403 }, 3, 'More more-4 more-1 more-2 more-3 General general'],
])('while a move of mine waits to be %s, nobody else’s is undone', async (how, answer, to, order) => {
  // Each row has its own people, as both run against the same service.
  const [mia, leo] = [`mia-${how}`, `leo-${how}`];
  const { constellations } = await steer<{ constellations: [string] }>('seed', {
    people: [{ username: mia }, { username: leo }],
    constellations: [{ name: 'Garden', owner: mia, members: { [leo]: ['Admin'] }, nebulas: 4 }],
  });
  const [cid] = constellations;
  const [me, other] = [await open(mia, cid), await open(leo, cid)];
  await steer('answer', { method: 'PUT', path: '/constellations/*/layout', hold: how, ...answer });
  // The category's move starts while the drag is still waiting. In the refused case the drag goes
  // back, but More still ends up above General.
  const mine = [me.drag('more-1', 6), me.moveCategory(me.here(), me.here().categories[1] as Category, -1)];
  // Gives mine time to reach the service before Leo's drag goes out.
  await wait(100);
  await other.drag('more-4', to);
  await me.loadDetail(cid);
  await steer('release', { hold: how });
  await Promise.all(mine);
  await other.loadDetail(cid);
  // Leo's more-4 must survive both ways: at the very top when mine is saved, first under More when
  // mine is refused.
  expect([me.names(), other.names()]).toEqual([order.split(' '), order.split(' ')]);
});

test('two moves of mine, the second while the first is on its way, take nothing else along', async () => {
  const { constellations } = await steer<{ constellations: [string] }>('seed', {
    people: [{ username: 'nia' }],
    constellations: [{ name: 'Garden', owner: 'nia', nebulas: 4 }],
  });
  const [cid] = constellations;
  const me = await open('nia', cid);
  const wanted = 'General general More more-4 more-2 more-3 more-1'.split(' ');
  await steer('answer', { method: 'PUT', path: '/constellations/*/layout', late: true, hold: 'first' });
  // more-4 lands at index 4, behind more-1; once more-1 is taken out and put last, more-4 is at
  // index 3, as in `wanted`.
  const mine = [me.drag('more-4', 4), me.drag('more-1', 6)];
  expect(me.names()).toEqual(wanted);
  await wait(100);
  await me.loadDetail(cid);
  expect(me.names()).toEqual(wanted);
  await steer('release', { hold: 'first' });
  await Promise.all(mine);
  await me.loadDetail(cid);
  expect(me.names()).toEqual(wanted);
});
