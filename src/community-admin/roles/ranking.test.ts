/*
 * Checks the dragging of roles against a local service whose answers can be steered. One test has
 * a move refused and looks for the old order and the message; the other lets two people move
 * different roles while the first request is held back. Both compare names, as ranked by the
 * client, with an order worked out by hand.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { wait } from '@/core/wait';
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
  const here = () => me.useCx.getState().details[cid] as ConstellationDetail;
  const roles = () => me.ranked(here().roles);
  const names = () => roles().map(({ name }) => name);
  const before = names();
  // The owner's role can't be moved, so it stays in front and the two after it trade places.
  const [owner = '', first = '', second = '', ...others] = before;
  const turned = [owner, second, first, ...others];
  const ids = () => turned.map((name) => roles().find((role) => role.name === name)?.id ?? '');

  await steer('answer', {
    method: 'PUT',
    path: '/constellations/*/roles/order',
    status: 403,
    body: { message: 'Not now.' },
  });
  // Not awaited yet: the next line has to see the new order before the refusal arrives.
  const refused = me.rankRoles(here(), ids());
  expect(names()).toEqual(turned);
  await refused;
  // Loading afresh shows that the old order is also what the server holds.
  await me.loadDetail(cid);
  expect([names(), me.useCx.getState().toast]).toEqual([before, 'Not now.']);

  // The same move again, this time without a prepared refusal, has to last through a reload.
  await me.rankRoles(here(), ids());
  await me.loadDetail(cid);
  expect(names()).toEqual(turned);
});

test('while a move of mine waits, nobody else’s is undone', async () => {
  const { constellations } = await steer<{ constellations: [string] }>('seed', {
    people: [{ username: 'mia' }, { username: 'leo' }],
    constellations: [{ name: 'Garden', owner: 'mia', members: { leo: ['Admin'] }, template: 'gaming' }],
  });
  const [cid] = constellations;
  const open = async (username: string) => {
    const client = await signIn(username);
    await client.loadDetail(cid);
    const here = () => client.useCx.getState().details[cid] as ConstellationDetail;
    const names = () => client.ranked(here().roles).map(({ name }) => name);
    const drag = (name: string, place: number) => {
      const ids = client.ranked(here().roles).map(({ id }) => id);
      // The inner splice runs first and takes the role out, so `place` counts in the shortened
      // list. Moving C to 3 in A, B, C, D, E leaves A, B, D, E and then gives A, B, D, C, E.
      ids.splice(place, 0, ...ids.splice(names().indexOf(name), 1));
      return client.rankRoles(here(), ids);
    };
    return { ...client, names, drag };
  };
  const [me, other] = [await open('mia'), await open('leo')];
  const [owner = '', admin = '', first = '', second = '', third = '', fourth = '', ...others] = me.names();
  await steer('answer', { method: 'PUT', path: '/constellations/*/roles/order', hold: 'mine' });
  const mine = me.drag(first, 3);
  // My request has to be the one that is held. If the other got there first, awaiting it would
  // block before the release below is reached.
  await wait(100);
  await other.drag(fourth, 4);
  // Brings the other's move into my store while mine is still under way.
  await me.loadDetail(cid);
  await steer('release', { hold: 'mine' });
  await mine;
  await other.loadDetail(cid);
  // My move puts `first` behind `second`, the other's puts `fourth` before `third`, and neither
  // may cost the other.
  const both = [owner, admin, second, first, fourth, third, ...others];
  expect([me.names(), other.names()]).toEqual([both, both]);
});
