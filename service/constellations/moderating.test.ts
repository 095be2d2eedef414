/*
 * Exercises moderation over HTTP with the people of a test garden: who may do what to whom, how
 * time-outs hold, what the log tells and how roles are ranked. Each test plants its own garden and
 * judges by status codes and returned JSON. Within a test the steps build on each other, because a
 * role given or a member kicked stays so for the next request. Reordering rows or requests can
 * therefore change the expected answers.
 */
import type { ConstellationDetail, ModerationEntry } from '@/core/constellationRecords';
import { garden, WHO } from '../../test/garden';
import { call, type SignedIn } from '../../test/visitors';

test('owner, admin, moderator and member may do what their roles say, to those below them', async () => {
  const { home, people, detail } = await garden();
  const { nebulas, roles } = await detail(people.greta);
  const roleId = (name: string) => roles.find((role) => role.name === name)?.id ?? '';
  const general = nebulas.find(({ kind }) => kind === 'text')?.conversationId ?? '';
  const voice = nebulas.find(({ kind }) => kind === 'voice')?.id ?? '';
  const { jonas, kofi, milo, greta } = people;
  const write = async (who: SignedIn) =>
    (await who.ask('POST', `/conversations/${general}/messages`, { body: 'Hi' })).json.message.id;
  const member = ({ id }: SignedIn, way: string) => `${home}/members/${id}/${way}`;
  // A kick or ban that worked is undone at once: the ban is lifted and Jonas joins again, so the
  // next person finds him a member. After a mere kick there is no ban to lift, and that answer is
  // ignored. A refused attempt changed nothing and needs no repair.
  const isGone = async (who: SignedIn, way: 'kick' | 'ban') => {
    if (!(await says(who, 'POST', member(jonas, way)))) return false;
    await greta.ask('DELETE', `${home}/bans/${jonas.id}`);
    await jonas.ask('POST', `${home}/join`);
    return true;
  };
  // Any status from 300 up counts as not allowed, so a row can't tell a 403 from a 404.
  const says = async (who: SignedIn, method: string, path: string, body?: unknown) =>
    (await who.ask(method, path, body)).status < 300;

  // Each row holds a deed, the usernames expected to succeed and the attempt itself. The names are
  // compared as one string, so they must stand in the order in which people try. Rows also feel
  // what earlier rows did: Greta really kicks Milo in "kick an admin", which is why he is absent
  // from "read the log" at the end.
  const table: [deed: string, allowed: string, (who: SignedIn) => Promise<boolean>][] = [
    [
      "delete a member's message",
      'greta milo theo',
      async (who) => says(who, 'DELETE', `/conversations/${general}/messages/${await write(jonas)}`),
    ],
    [
      "delete a moderator's message",
      'greta milo',
      async (who) => says(who, 'DELETE', `/conversations/${general}/messages/${await write(kofi)}`),
    ],
    [
      'time a member out',
      'greta milo theo',
      (who) => says(who, 'POST', member(jonas, 'timeout'), { length: '5m' }),
    ],
    ['end a time-out', 'greta milo theo', (who) => says(who, 'DELETE', member(jonas, 'timeout'))],
    [
      'time a moderator out',
      'greta milo',
      (who) => says(who, 'POST', member(kofi, 'timeout'), { length: '5m' }),
    ],
    [
      'give a member a role',
      'greta milo',
      (who) => says(who, 'PUT', member(jonas, 'roles'), { roleIds: [roleId('Moderator')] }),
    ],
    [
      'take a role away',
      'greta milo',
      async (who) => {
        // Gives the role back before each attempt, since an earlier one may have taken it away and
        // there would be nothing left to remove.
        await greta.ask('PUT', member(jonas, 'roles'), { roleIds: [roleId('Moderator')] });
        return says(who, 'PUT', member(jonas, 'roles'), { roleIds: [] });
      },
    ],
    [
      'make an admin',
      'greta',
      (who) => says(who, 'PUT', member(kofi, 'roles'), { roleIds: [roleId('Admin')] }),
    ],
    [
      'mute in voice',
      'greta milo theo',
      async (who) => {
        // The row about taking a role away leaves Jonas a moderator, because its last attempts are
        // refused after Greta has given him the role. Without this reset Theo would face somebody
        // of higher rank than a plain member.
        await greta.ask('PUT', member(jonas, 'roles'), { roleIds: [] });
        await jonas.ask('POST', `${home}/nebulas/${voice}/voice`);
        return says(who, 'POST', `${home}/nebulas/${voice}/voice/mute`, { userId: jonas.id, muted: true });
      },
    ],
    [
      'disconnect from voice',
      'greta milo theo',
      async (who) => {
        // An earlier attempt that succeeded has put Jonas out of the voice nebula, so he enters
        // again each time.
        await jonas.ask('POST', `${home}/nebulas/${voice}/voice`);
        return says(who, 'POST', `${home}/nebulas/${voice}/voice/disconnect`, { userId: jonas.id });
      },
    ],
    ['kick a member', 'greta milo theo', (who) => isGone(who, 'kick')],
    ['ban a member', 'greta milo', (who) => isGone(who, 'ban')],
    ['kick an admin', 'greta', (who) => says(who, 'POST', member(milo, 'kick'))],
    ['kick the owner', '', (who) => says(who, 'POST', member(greta, 'kick'))],
    ['read the log', 'greta theo', (who) => says(who, 'GET', `${home}/moderation`)],
  ];
  const found: string[][] = [];
  for (const [deed, , attempt] of table) {
    const allowed = [];
    // One attempt at a time, because they all change the same garden and would disturb each other
    // if they ran together. Ezra is tried as well and is expected in no row.
    for (const name of [...WHO, 'ezra'] as const) if (await attempt(people[name])) allowed.push(name);
    found.push([deed, allowed.join(' ')]);
  }
  // Compares the whole table at once, so a failure shows every deed that differs and not just the
  // first.
  expect(found).toEqual(table.map(([deed, allowed]) => [deed, allowed]));

  const { entries } = (await greta.ask('GET', `${home}/moderation`)).json;
  const inVoice = entries.filter(({ action }: ModerationEntry) => action.startsWith('voice_'));
  const { name } = nebulas.find(({ id }) => id === voice) ?? {};
  // The log runs from newest to oldest, so everything is reversed: muting came before
  // disconnecting, and in each row Greta came before Milo and Milo before Theo. That makes six
  // entries, starting with Theo's disconnect and ending with Greta's mute. Refused attempts leave
  // none.
  expect(
    inVoice.map(({ action, actor, target, details }: ModerationEntry) => [
      action,
      actor?.username,
      target?.username,
      details?.nebula,
    ]),
  ).toEqual(
    ['voice_disconnected', 'voice_muted'].flatMap((action) =>
      ['theo', 'milo', 'greta'].map((actor) => [action, actor, 'jonas', name]),
    ),
  );
});

test('a time-out silences until it ends, and the log tells of everything', async () => {
  const { home, people, detail } = await garden();
  const { theo, maya, greta, jonas } = people;
  const chat = (await detail(maya)).nebulas.find(({ kind }) => kind === 'text')?.conversationId;
  const write = async (body: string) => maya.ask('POST', `/conversations/${chat}/messages`, { body });
  const { message } = (await write('Free seeds!')).json;
  await theo.ask('DELETE', `/conversations/${chat}/messages/${message.id}`);
  // Makes the time-out of "1d" below end after 300 ms, so the wait of 320 ms outlasts it. The log
  // still tells the length that was asked for.
  await call('POST', '/_controls/set', { timeoutMs: 300 });
  await theo.ask('POST', `${home}/members/${maya.id}/timeout`, { length: '1d', reason: ' Seeds again ' });
  expect([(await write('Seeds!')).status, (await detail(maya)).me.timedOutUntil]).toEqual([
    403,
    expect.any(String),
  ]);
  await new Promise((resolve) => setTimeout(resolve, 320));
  expect((await write('Sorry')).status).toBe(200);

  // What somebody left behind can still be deleted.
  const left = (await jonas.ask('POST', `/conversations/${chat}/messages`, { body: 'Bye' })).json.message;
  await jonas.ask('POST', `${home}/leave`);
  expect((await theo.ask('DELETE', `/conversations/${chat}/messages/${left.id}`)).status).toBe(200);

  await call('POST', '/_controls/set', { pageSize: 2 });
  const log: ModerationEntry[] = [];
  // Pages backwards, with the time of the oldest entry so far as the cursor. That skips nothing
  // because writeLog gives each entry a later time than the one before it. At two per page, the
  // four entries take two requests.
  for (let hasMore = true; hasMore; ) {
    const before = log.at(-1)?.createdAt;
    const page = (await greta.ask('GET', `${home}/moderation${before ? `?before=${before}` : ''}`)).json;
    log.push(...page.entries);
    hasMore = page.hasMore;
  }
  // The time-out that ran out by itself has no entry: nothing stands between "timed_out" and
  // "left".
  expect(log.map(({ action, actor, target }) => [action, actor?.username, target?.username])).toEqual([
    ['message_deleted', 'theo', 'jonas'],
    ['left', 'jonas', undefined],
    ['timed_out', 'theo', 'maya'],
    ['message_deleted', 'theo', 'maya'],
  ]);
  // The reason was sent with spaces around it and is expected without them.
  expect(log.map(({ details }) => details)).toMatchObject([
    { excerpt: 'Bye' },
    {},
    { length: '1d', reason: 'Seeds again' },
    { excerpt: 'Free seeds!' },
  ]);

  const { nebulas, roles } = await detail(greta);
  const nebula = nebulas.find(({ conversationId }) => conversationId === chat);
  // Once only admins see the nebula, Theo still reads that a message was deleted there, but the
  // details with its excerpt are withheld from him.
  const gate = { visibility: 'roles', roleIds: [roles.find(({ name }) => name === 'Admin')?.id] };
  await greta.ask('PATCH', `${home}/nebulas/${nebula?.id}`, { ...nebula, ...gate });
  const [newest] = (await theo.ask('GET', `${home}/moderation`)).json.entries;
  expect(newest).toMatchObject({ action: 'message_deleted', details: null });
});

test('whoever is timed out doesn’t get around it by reacting, or by leaving and coming back', async () => {
  const { home, people, detail } = await garden();
  const { theo, maya, greta } = people;
  const chat = (await detail(maya)).nebulas.find(({ kind }) => kind === 'text')?.conversationId;
  const messages = `/conversations/${chat}/messages`;
  const { message } = (await greta.ask('POST', messages, { body: 'Hello' })).json;
  // Gives the statuses of reacting and of posting, in that order, so the same pair can be compared
  // before and after each step.
  const tries = async () => [
    (await maya.ask('PUT', `${messages}/${message.id}/reactions/👍`)).status,
    (await maya.ask('POST', messages, { body: 'Seeds!' })).status,
  ];
  await theo.ask('POST', `${home}/members/${maya.id}/timeout`, { length: '1d' });
  expect(await tries()).toEqual([403, 403]);
  await maya.ask('POST', `${home}/leave`);
  // Joining again makes a fresh Place, but the time-out is kept apart from it, in the
  // constellation's `timeouts` under the user's id, and so it still holds.
  await maya.ask('POST', `${home}/join`);
  expect(await tries()).toEqual([403, 403]);
  await theo.ask('DELETE', `${home}/members/${maya.id}/timeout`);
  expect(await tries()).toEqual([200, 200]);
});

test('roles are made, changed, ranked and deleted only below one’s own, with no more rights than one has', async () => {
  const { home, people, detail } = await garden();
  const { greta, milo, theo } = people;
  // Asks anew on each call, because the requests in between change names and positions.
  const roleOf = async (name: string) =>
    (await detail(greta)).roles.find((role) => role.name === name) as ConstellationDetail['roles'][number];
  const [admin, moderator, everybody] = [
    await roleOf('Admin'),
    await roleOf('Moderator'),
    await roleOf('Member'),
  ];
  const made = (await milo.ask('POST', `${home}/roles`, { name: 'Gardener', permissions: ['invite'] })).json;
  const gardener = made.constellation.roles.find(({ name }: { name: string }) => name === 'Gardener');
  expect(gardener.position).toBe(everybody.position + 1);
  const statuses = async (who: SignedIn, asks: [string, string, object?][]) => {
    const found: number[] = [];
    for (const [method, path, body] of asks) found.push((await who.ask(method, home + path, body)).status);
    return found;
  };
  // Milo can't touch the Admin role, neither by renaming it nor by naming it in an order. Among
  // the roles below his own he may rank and change freely. The asks run in sequence, so the last
  // one renames the role that the one before it moved.
  expect(
    await statuses(milo, [
      ['PATCH', `/roles/${admin.id}`, { name: 'Us' }],
      ['PUT', '/roles/order', { ids: [admin.id, moderator.id] }],
      ['DELETE', `/roles/${moderator.id}`],
      ['PUT', '/roles/order', { ids: [gardener.id, moderator.id] }],
      ['PATCH', `/roles/${moderator.id}`, { name: 'Warden', permissions: ['manageRoles', 'ban'] }],
    ]),
  ).toEqual([403, 403, 400, 200, 200]);
  // The order lists the highest role first: Gardener was named before the later Warden and now has
  // the greater position.
  expect((await roleOf('Gardener')).position).toBeGreaterThan((await roleOf('Warden')).position);

  // Theo may manage roles now, and ban, but not delete messages.
  await greta.ask('PATCH', `${home}/roles/${everybody.id}`, { name: 'Member', permissions: ['events'] });
  // Milo had ranked Gardener above Theo's role. Theo can only work on it once it stands below his
  // own again.
  await greta.ask('PUT', `${home}/roles/order`, { ids: [moderator.id, gardener.id] });
  await greta.ask('PATCH', `${home}/roles/${gardener.id}`, { permissions: ['deleteMessages'] });
  // What counts is the change, not the outcome. Theo may add "ban", which he has, to a role that
  // keeps "deleteMessages", which he hasn't. Dropping "deleteMessages" from that role is refused,
  // and so is giving it to everybody. Deleting the whole role is allowed all the same.
  expect(
    await statuses(theo, [
      ['PATCH', `/roles/${gardener.id}`, { name: 'Digger', permissions: ['deleteMessages', 'ban'] }],
      ['PATCH', `/roles/${gardener.id}`, { permissions: ['ban'] }],
      ['PATCH', `/roles/${everybody.id}`, { permissions: ['deleteMessages', 'events'] }],
      ['DELETE', `/roles/${gardener.id}`],
    ]),
  ).toEqual([200, 403, 403, 200]);
});
