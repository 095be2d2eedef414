/*
 * Follows people through the ways into a constellation and out of it: requests, public joining,
 * links, invites, kicks and bans. Three tests seed a constellation of their own on a fresh
 * service, and the last one borrows `garden`. Refusals are checked by status, and what was refused
 * is then often tried again after one thing has changed, which shows that this one thing made the
 * difference.
 */
import type { ConstellationDetail, InviteLink, JoinRequest } from '@/core/constellationRecords';
import { CONSTELLATION_MEMBERS_MAX } from '@/rules/constellations';
import { eventually } from '../../test/client';
import { garden } from '../../test/garden';
import { call, connect, next, type SignedIn, signIn, start } from '../../test/visitors';

const seed = async (constellation: object): Promise<string> =>
  (await call('POST', '/_controls/seed', { constellations: [constellation] })).json.constellations[0];
/**
 * Takes the unawaited answer, so that a call can be wrapped in place.
 */
const statusOf = async (answer: Promise<{ status: number }>) => (await answer).status;
/**
 * Being in is read off whether the constellation opens for them, not off a member list.
 */
const isIn = async (me: SignedIn, id: string) =>
  (await me.ask('GET', `/constellations/${id}`)).status === 200;

test('whoever asks to join is in only once a moderator says so', async () => {
  await start();
  const [greta, milo, maya] = [await signIn('greta'), await signIn('milo'), await signIn('maya')];
  const id = await seed({
    name: 'Quiet Garden',
    owner: 'greta',
    visibility: 'approval',
    members: { milo: [] },
  });
  const requests = async (): Promise<JoinRequest[]> =>
    (await greta.ask('GET', `/constellations/${id}/requests`)).json.requests;
  // Joining succeeds as a call but only files a request; Maya is still outside two checks later.
  expect((await maya.ask('POST', `/constellations/${id}/join`, { note: 'I bring bulbs' })).json).toEqual({
    requested: true,
  });
  expect(await requests()).toMatchObject([{ user: { username: 'maya' }, note: 'I bring bulbs' }]);

  const approve = `/constellations/${id}/requests/${maya.id}/approve`;
  expect([await statusOf(milo.ask('GET', `/constellations/${id}/requests`)), await isIn(maya, id)]).toEqual([
    403,
    false,
  ]);
  // Milo is a plain member, so being inside isn't enough to approve.
  expect(await statusOf(milo.ask('POST', approve))).toBe(403);
  await greta.ask('POST', `/constellations/${id}/requests/${maya.id}/deny`);
  expect([await requests(), await isIn(maya, id)]).toEqual([[], false]);

  // A denial isn't a ban: the same person may ask again, and this time without a note.
  await maya.ask('POST', `/constellations/${id}/join`);
  const after: ConstellationDetail = (await greta.ask('POST', approve)).json.constellation;
  // Three are Greta, Milo and now Maya; the request is used up by the approval.
  expect([after.members.length, after.pendingRequests, await isIn(maya, id)]).toEqual([3, 0, true]);
});

test('a ban holds at every door until it is lifted, and nobody removes those above them', async () => {
  await start();
  const [greta, theo, maya] = [await signIn('greta'), await signIn('theo'), await signIn('maya')];
  // Public and with a link, so there are two ways in for the ban to close.
  const id = await seed({
    name: 'Open Shed',
    owner: 'greta',
    visibility: 'public',
    members: { theo: ['Moderator'], maya: [] },
    links: ['SHEDCODE'],
  });
  const member = (who: SignedIn, way: string) => `/constellations/${id}/members/${who.id}/${way}`;
  // Theo is a Moderator: he can't remove the owner above him, nor can Maya, who has no role,
  // remove him. His kick of Maya further down does work.
  expect(await statusOf(theo.ask('POST', member(greta, 'kick')))).toBe(403);
  expect(await statusOf(maya.ask('POST', member(theo, 'kick')))).toBe(403);

  const socket = connect({ token: maya.token, version: '1.0.0' });
  // The socket must be connected before the kick, or the event would go out with nobody listening.
  await next(socket, 'connect');
  // Gathers every such event instead of waiting for one, so a second or different notice would
  // spoil the comparison.
  const heard: unknown[] = [];
  socket.on('constellation:removed', (event) => heard.push(event));
  await theo.ask('POST', member(maya, 'kick'));
  await eventually(() => expect(heard).toEqual([{ constellationId: id, reason: 'kicked' }]));
  // A kick leaves the door open, which is what sets it apart from the ban that follows.
  expect(await statusOf(maya.ask('POST', `/constellations/${id}/join`))).toBe(200);

  await greta.ask('POST', member(maya, 'ban'), { reason: 'Hid the rake' });
  const doors = [`/constellations/${id}/join`, '/constellations/links/SHEDCODE/join'];
  for (const door of doors) expect([door, await statusOf(maya.ask('POST', door))]).toEqual([door, 403]);
  // The third way in: an invite from a member who may send them fails too, and the message tells
  // the inviter why.
  const invite = await theo.ask('POST', `/constellations/${id}/invites`, { userIds: [maya.id] });
  expect([invite.status, invite.json.message]).toEqual([403, 'Maya Lindqvist was banned from Open Shed.']);
  const { bans } = (await greta.ask('GET', `/constellations/${id}/bans`)).json;
  expect(bans).toMatchObject([
    { user: { username: 'maya' }, by: { username: 'greta' }, reason: 'Hid the rake' },
  ]);
  await greta.ask('DELETE', `/constellations/${id}/bans/${maya.id}`);
  // Uses the same link that answered 403 before, so only the lifted ban can explain the 200.
  expect(await statusOf(maya.ask('POST', '/constellations/links/SHEDCODE/join'))).toBe(200);
});

test('a full constellation takes nobody more', async () => {
  await start();
  const maya = await signIn('maya');
  // The owner takes a place as well, so a crowd of one less than the limit fills it exactly.
  const id = await seed({
    name: 'Whole Town',
    owner: 'greta',
    visibility: 'public',
    crowd: CONSTELLATION_MEMBERS_MAX - 1,
  });
  const answer = await maya.ask('POST', `/constellations/${id}/join`);
  expect([answer.status, answer.json.message]).toEqual([409, 'Whole Town is full.']);
});

test('only links that still work are listed, for those who may invite', async () => {
  const { home, people } = await garden();
  const { greta, jonas, ezra, maya } = people;
  const make = async (maxUses: number | null): Promise<InviteLink> =>
    (await jonas.ask('POST', `${home}/links`, { lifetime: '1d', maxUses })).json.link;
  // Made one after the other, so `often` is the newer link and is listed first.
  const [once, often] = [await make(1), await make(null)];
  const codes = async () =>
    (await greta.ask('GET', `${home}/links`)).json.links.map(({ code }: InviteLink) => code);
  expect(await codes()).toEqual([often.code, once.code]);
  // Its single use is spent here, and the link leaves the list without being deleted.
  await ezra.ask('POST', `/constellations/links/${once.code}/join`);
  expect(await codes()).toEqual([often.code]);
  // Links are deleted by id but opened by code; the 404 below shows that the code stops working as
  // well.
  await greta.ask('DELETE', `${home}/links/${often.id}`);
  expect(await codes()).toEqual([]);
  expect(await statusOf(ezra.ask('GET', `/constellations/links/${often.code}`))).toBe(404);

  // Takes the last role in the list. Emptying its permissions costs Maya both the links and the
  // invites, so her right to them came from this role.
  const [member] = (await greta.ask('GET', home)).json.constellation.roles.slice(-1);
  await greta.ask('PATCH', `${home}/roles/${member.id}`, { permissions: [] });
  expect(await statusOf(maya.ask('GET', `${home}/links`))).toBe(403);
  expect(await statusOf(maya.ask('POST', `${home}/invites`, { userIds: [ezra.id] }))).toBe(403);
});
