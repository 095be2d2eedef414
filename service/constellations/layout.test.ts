/*
 * Checks who may change a constellation's shape and what such changes do to order and visibility.
 * Each test gets a fresh `garden`, changes it mostly as Greta, and compares what different members
 * then see. Much of it turns on one rule: a nebula inside a category is hidden by the category's
 * gate as well as by its own, and leaving the category must not open it to more people.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { garden } from '../../test/garden';
import type { SignedIn } from '../../test/visitors';

/**
 * The order counts: the names that succeed are joined in this order and compared with 'greta
 * milo'.
 */
const EVERYBODY = ['greta', 'milo', 'theo', 'maya', 'ezra'] as const;
const ABOUT = { name: 'Quiet Garden', description: null, visibility: 'invite', type: null, tags: [] };

test('only whoever manages a constellation or its nebulas changes them, and only the owner gives it away', async () => {
  const { home, people, detail } = await garden();
  // Creates something as Greta and returns the path to it. The answer is the whole constellation,
  // so the new id has to be looked up by name.
  const made = async (path: string, list: 'categories' | 'nebulas', name: string) => {
    const { json } = await people.greta.ask('POST', `${home}/${path}`, { name, kind: 'text' });
    const { id } = (json.constellation as ConstellationDetail)[list].find((one) => one.name === name) ?? {};
    return `${home}/${path}/${id}`;
  };
  const managers = 'greta milo';
  // A path may be a function where the call uses up its target: the first allowed DELETE would
  // leave nothing for the next person, so each gets a path made just then. The last two rows are
  // refused even to Greta, who gives the constellation to herself or misspells its name in lower
  // case, so it outlives the table.
  const table: [method: string, path: string | (() => Promise<string>), body: object, allowed: string][] = [
    ['PATCH', home, ABOUT, managers],
    ['PATCH', home, { color: 'lagoon' }, managers],
    ['DELETE', `${home}/icon`, {}, managers],
    ['PUT', `${home}/layout`, { categories: [], nebulas: [] }, managers],
    ['POST', `${home}/categories`, { name: 'Greenhouse' }, managers],
    ['PATCH', await made('categories', 'categories', 'Shed'), { name: 'Barn' }, managers],
    ['DELETE', () => made('categories', 'categories', 'Pond'), {}, managers],
    ['POST', `${home}/nebulas`, { name: 'seeds', kind: 'text' }, managers],
    ['PATCH', await made('nebulas', 'nebulas', 'tools'), { readOnly: true }, managers],
    ['DELETE', () => made('nebulas', 'nebulas', 'weeds'), {}, managers],
    ['POST', `${home}/transfer`, { userId: people.greta.id }, ''],
    ['DELETE', home, { name: 'quiet garden' }, ''],
  ];
  for (const [method, path, body, allowed] of table) {
    const able = [];
    for (const who of EVERYBODY) {
      const at = typeof path === 'string' ? path : await path();
      if ((await people[who].ask(method, at, body)).status < 300) able.push(who);
    }
    // Carries the method and path along so that a mismatch says which row it belongs to.
    expect([method, path, able.join(' ')]).toEqual([method, path, allowed]);
  }

  // The one who takes over can do all of it, and the one before is an Admin.
  const { greta, maya } = people;
  // Set before the handover so that the `timedOutUntil: null` below proves something: becoming
  // owner ends the timeout.
  await greta.ask('POST', `${home}/members/${maya.id}/timeout`, { length: '1d' });
  await greta.ask('POST', `${home}/transfer`, { userId: maya.id });
  expect((await detail(maya)).me).toMatchObject({ owner: true, timedOutUntil: null });
  const before = await detail(greta);
  const admin = before.roles.find(({ kind }) => kind === 'admin');
  expect(before.me).toMatchObject({ owner: false, rank: admin?.position });
  // The name is right this time, so the refusal comes from Greta no longer being the owner.
  expect((await greta.ask('DELETE', home, { name: 'Quiet Garden' })).status).toBe(403);
  expect((await maya.ask('DELETE', home, { name: 'Quiet Garden' })).status).toBe(204);
  expect((await greta.ask('GET', home)).status).toBe(404);
});

test('whoever puts some nebulas in order leaves the others behind those before them', async () => {
  const { home, people, detail } = await garden();
  // `a`, `b` and `c` are the first three in the present order, and `b` and `others` are what the
  // request leaves out.
  const [a, b, c, ...others] = (await detail(people.greta)).nebulas.map(({ id }) => id);
  const { json } = await people.greta.ask('PUT', `${home}/layout`, { nebulas: [{ id: c }, { id: a }] });
  const { nebulas } = json.constellation as ConstellationDetail;
  // Each nebula left out stays behind the one it followed: with a, b, c, d, e and the request c,
  // a, the result is c, d, e, a, b. Positions are numbered from 0 without gaps.
  expect(nebulas.map(({ id, position }) => [id, position])).toEqual(
    [c, ...others, a, b].map((id, position) => [id, position]),
  );
});

// Both ways take the nebulas out of the category, and both must end with the same lists.
test.each(['deleted', 'emptied'])('a category that is %s opens none of its nebulas', async (how) => {
  const { home, people, detail } = await garden();
  const { greta, maya, theo } = people;
  const ask = async (method: string, path: string, body?: object): Promise<ConstellationDetail> =>
    (await greta.ask(method, home + path, body)).json.constellation;
  const { roles } = await ask('POST', '/roles', { name: 'Florist' });
  // One shape for two uses: as a gate it says which roles see something, and for a member it
  // supplies the `roleIds` to hold.
  const gate = (...names: string[]) => ({
    visibility: 'roles',
    roleIds: roles.filter(({ name }) => names.includes(name)).map(({ id }) => id),
  });
  await ask('PUT', `/members/${maya.id}/roles`, gate('Florist'));
  const shed = (await ask('POST', '/categories', { name: 'Shed' })).categories.at(-1);
  // From here on the shed is for Moderators, which shuts out Maya, who is only a Florist.
  await ask('PATCH', `/categories/${shed?.id}`, gate('Moderator'));
  // Three cases in one category: 'seeds' has no gate of its own, 'both' admits Florists and
  // Moderators, and 'florists' admits Florists only.
  const inside = { kind: 'text', categoryId: shed?.id };
  await ask('POST', '/nebulas', { ...inside, name: 'seeds' });
  await ask('POST', '/nebulas', { ...inside, name: 'both', ...gate('Florist', 'Moderator') });
  await ask('POST', '/nebulas', { ...inside, name: 'florists', ...gate('Florist') });
  const seen = async () => {
    const lists = [(await detail(maya)).nebulas, (await detail(theo)).nebulas];
    // Maya's list comes first, then Theo's, with the garden's other nebulas left out.
    return lists.map((list) =>
      list.map(({ name }) => name).filter((name) => /seeds|both|florists/.test(name)),
    );
  };
  const before = await seen();
  if (how === 'deleted') await ask('DELETE', `/categories/${shed?.id}`);
  else {
    const { nebulas } = await detail(greta);
    await ask('PUT', '/layout', { nebulas: nebulas.map(({ id }) => ({ id, categoryId: null })) });
  }
  // Theo passes the shed's gate but not that of 'florists'; Maya passes the gates of 'both' and
  // 'florists' but not the shed's. If the shed's gate were simply lost, Maya would gain all three
  // nebulas.
  expect([before, await seen()]).toEqual([
    [[], ['seeds', 'both']],
    [[], ['seeds', 'both']],
  ]);
});

test('what was hidden stays hidden when its category is deleted, and nobody is heard where they see nothing', async () => {
  const { home, people, detail } = await garden();
  const { greta, maya, theo } = people;
  const namesFor = async (who: SignedIn) => (await detail(who)).nebulas.map(({ name }) => name);
  const { roles } = await detail(greta);
  // One of the ids belongs to no role. The gate must still work for Moderators, as Theo's view
  // shows at the end.
  const gate = {
    visibility: 'roles',
    roleIds: [roles.find(({ name }) => name === 'Moderator')?.id, 'a role that is gone'],
  };
  const ask = async (method: string, path: string, body?: object): Promise<ConstellationDetail> =>
    (await greta.ask(method, home + path, body)).json.constellation;
  const shed = (await ask('POST', '/categories', { name: 'Shed' })).categories.at(-1);
  // A text nebula's name is turned into 'rare-seeds', while the voice one below keeps its capitals
  // and space.
  await ask('POST', '/nebulas', { name: 'Rare Seeds!', kind: 'text', categoryId: shed?.id });
  const bench = (await ask('POST', '/nebulas', { name: 'The Bench', kind: 'voice' })).nebulas.at(-1);
  expect(await namesFor(maya)).toEqual(expect.arrayContaining(['rare-seeds', 'The Bench']));

  await ask('PATCH', `/categories/${shed?.id}`, gate);
  expect(await namesFor(maya)).not.toContain('rare-seeds');
  const after = await ask('DELETE', `/categories/${shed?.id}`);
  const general = after.categories.find(({ name }) => name.toLowerCase() === 'general');
  // The nebula moves to the general category, whose own visibility must not replace the one it had
  // in the shed.
  expect(after.nebulas.find(({ name }) => name === 'rare-seeds')?.categoryId).toBe(general?.id);
  expect(await namesFor(maya)).not.toContain('rare-seeds');
  expect(await namesFor(theo)).toContain('rare-seeds');

  await maya.ask('POST', `${home}/nebulas/${bench?.id}/voice`);
  // Makes sure that Maya is really in the voice nebula first; otherwise the empty list after the
  // change would prove nothing.
  expect((await detail(greta)).voice).toMatchObject([{ userIds: [maya.id] }]);
  // The answer to the change itself already shows her gone, with no further request needed.
  expect((await ask('PATCH', `/nebulas/${bench?.id}`, gate)).voice).toEqual([]);
});
