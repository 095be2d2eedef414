import { localService } from '../../../test/client';

const { steer, signIn } = localService();

test('a new order shows at once, and a refused one goes back to what it was', async () => {
  const { constellations } = await steer<{ constellations: [string] }>('seed', {
    people: [{ username: 'gardener' }],
    constellations: [{ name: 'Garden', owner: 'gardener', template: 'gaming' }],
  });
  const [cid] = constellations;
  const me = await signIn('gardener');
  await me.loadDetail(cid);
  const roles = () => me.ranked(me.useCx.getState().details[cid]?.roles ?? []);
  const names = () => roles().map(({ name }) => name);
  const before = names();
  const [owner = '', first = '', second = '', ...others] = before;
  const turned = [owner, second, first, ...others];
  const ids = () => turned.map((name) => roles().find((role) => role.name === name)?.id ?? '');

  await steer('answer', {
    method: 'PUT',
    path: '/constellations/*/roles/order',
    status: 403,
    body: { message: 'Not now.' },
  });
  const refused = me.rankRoles(cid, ids());
  expect(names()).toEqual(turned);
  await refused;
  await me.loadDetail(cid);
  expect([names(), me.useCx.getState().toast]).toEqual([before, 'Not now.']);

  await me.rankRoles(cid, ids());
  await me.loadDetail(cid);
  expect(names()).toEqual(turned);
});
