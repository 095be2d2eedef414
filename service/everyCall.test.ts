/*
 * Checks who gets through each route, by making real requests as people of different standing. The
 * tables pair a call with the lowest standing that may make it, and wrong runs a table: first
 * those who must be refused, then the one who may. The first test calls every route without a
 * working token, and the second compares the tables with the list of routes, so a new route about
 * a chat, call, sticker or constellation fails until it is listed. Each test starts the service
 * itself and builds its own chats and constellations, whose ids fill the paths.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { ConstellationDetail } from '@/core/constellationRecords';
import type { Conversation } from '@/core/records';
import { call, routes, type SignedIn, signIn, start } from '../test/visitors';

/**
 * Keys are the words used in the paths: a segment such as "stickers" for the ":id" after it, or a
 * placeholder's own name such as "mid". Some, like "mate", are read only by the functions that
 * build a body.
 */
type Ids = Record<string, string>;

/**
 * A call with which `who` gets through, and nobody below them. In its path ":id" stands for the id of what is named
 * before it, any other name for that of the same name.
 */
type Call = [who: string, line: string, body?: object | ((ids: Ids) => object)];

const FILE = new TextEncoder().encode('A plan');
/**
 * Recognised by identity in wrong, which then sends it as image/png. A copy of these bytes in a
 * table would go out without that type.
 */
const PICTURE = new Uint8Array(readFileSync(join(__dirname, '../assets/favicon.png')));
const PASSWORD = 'starlight1';

// In the order in which one person can make them all

/** "see": whoever is in the chat; "talk": those who may write there; "own": only whose it is. */
const IN_CHATS: Call[] = [
  ['see', 'GET /conversations/:id/messages'],
  ['see', 'GET /conversations/:id/messages/:mid/preview-image'],
  ['see', 'GET /conversations/:id/attachments/:sent/file'],
  ['own', 'GET /conversations/:id/attachments/:aid/file'],
  ['see', 'GET /conversations/:id/pins'],
  ['see', 'GET /conversations/:id/scheduled'],
  ['see', 'POST /conversations/messages/:mid/forward', ({ conversations }) => ({ to: [conversations] })],
  ['talk', 'POST /conversations/:id/messages', { body: 'Hi' }],
  ['talk', 'PUT /conversations/:id/messages/:mid/reactions/👍'],
  ['talk', 'DELETE /conversations/:id/messages/:mid/reactions/👍'],
  ['talk', 'POST /conversations/:id/attachments', FILE],
  ['talk', 'POST /conversations/:id/messages/:mid/pin'],
  ['talk', 'DELETE /conversations/:id/messages/:mid/pin'],
  ['talk', 'POST /conversations/:id/scheduled', () => ({ body: 'Later', sendAt: inAnHour() })],
  ['own', 'PATCH /conversations/:id/scheduled/:sid', { body: 'Much later' }],
  ['own talk', 'POST /conversations/:id/scheduled/:sid/send'],
  ['own', 'DELETE /conversations/:id/scheduled/:other'],
  ['talk', 'POST /conversations/:id/fireflies', { emoji: '🔥' }],
  ['talk', 'POST /conversations/:id/polls', { question: 'Tea?', options: ['Yes', 'No'] }],
  ['talk', 'PUT /conversations/:id/messages/:poll/vote', { options: [0] }],
  ['own talk', 'POST /conversations/:id/messages/:poll/close-poll'],
  ['talk', 'POST /conversations/:id/games', { kind: 'tictactoe' }],
  ['talk', 'POST /conversations/:id/messages/:game/move', { square: 0 }],
  ['own', 'GET /stickers/:id/image'],
  ['own talk', 'POST /stickers/:id/send', ({ conversations }) => ({ conversationId: conversations })],
  ['own talk', 'DELETE /conversations/:id/messages/:mid/preview'],
  ['own talk', 'PATCH /conversations/:id/messages/:mid', { body: 'Hello' }],
  ['see', 'POST /conversations/:id/unread', ({ mid }) => ({ messageId: mid })],
  ['see', 'POST /conversations/:id/read'],
  ['see', 'PUT /conversations/:id/pin'],
  ['see', 'DELETE /conversations/:id/pin'],
  ['see', 'PUT /conversations/:id/close'],
  ['see', 'DELETE /conversations/:id/close'],
  ['see', 'PUT /conversations/:id/mute', { duration: '1h' }],
  ['see', 'DELETE /conversations/:id/mute'],
  ['own', 'DELETE /conversations/:id/attachments/:aid'],
  ['own', 'DELETE /conversations/:id/messages/:mid'],
];

/** "own": for those in the call. */
const IN_CALLS: Call[] = [
  ['talk', 'POST /calls', ({ conversations }) => ({ conversationId: conversations })],
  ['talk', 'POST /calls/:id/join'],
  ['talk', 'POST /calls/:id/answer'],
  ['own', 'POST /calls/:id/watch', { link: 'https://youtu.be/musicalsaw0' }],
  ['own', 'GET /calls/:id/watch'],
  ['own', 'POST /calls/:id/watch/control', { action: 'pause' }],
  ['own', 'POST /calls/:id/watch/settings', { control: 'starter' }],
  ['own', 'POST /calls/:id/watch/report', {}],
  ['own', 'POST /calls/:id/watch/react', { reaction: 'heart' }],
  ['own', 'DELETE /calls/:id/watch'],
  ['own', 'POST /calls/:id/ring', { userIds: [] }],
  ['own', 'POST /calls/:id/add', { userIds: [] }],
  ['see', 'POST /calls/:id/stay'],
  ['see', 'POST /calls/:id/decline'],
  ['see', 'POST /calls/:id/leave'],
];

/**
 * The order matters: the photo is fetched before it is deleted, and the friend is added before
 * being removed. Any member may do all of this except remove somebody else, which is left to the
 * one who made the group.
 */
const IN_GROUPS: Call[] = [
  ['see', 'PATCH /conversations/:id', { name: 'Hikes' }],
  ['see', 'PUT /conversations/:id/photo', PICTURE],
  ['see', 'GET /conversations/:id/photo/:photo'],
  ['see', 'DELETE /conversations/:id/photo'],
  ['see', 'POST /conversations/:id/members', ({ friend }) => ({ userIds: [friend] })],
  ['own', 'DELETE /conversations/:id/members/:friend'],
];

/** "owner": nobody of one rank less, because of what it is or whom it concerns. */
const IN_CONSTELLATIONS: Call[] = [
  ['member', 'GET /constellations/:cid'],
  ['member', 'GET /constellations/chats/:id'],
  ['member', 'GET /constellations/:cid/search?q=hi'],
  ['member', 'GET /constellations/:cid/members/:peer/card'],
  ['member', 'GET /constellations/:cid/links'],
  ['member', 'POST /constellations/:cid/links', { lifetime: '1d' }],
  ['member', 'DELETE /constellations/:cid/links/:id'],
  ['member', 'POST /constellations/:cid/invites', ({ friend }) => ({ userIds: [friend] })],
  ['member', 'GET /constellations/:cid/commands'],
  ['member', 'POST /constellations/:cid/commands/run', ({ nid }) => ({ nebulaId: nid, input: '/tide' })],
  ['member', 'POST /constellations/:cid/messages/:asked/buttons/wave'],
  ['member', 'GET /constellations/:cid/nebulas/:forum/threads'],
  ['member', 'POST /constellations/:cid/nebulas/:forum/threads', { title: 'How deep?' }],
  ['member', 'GET /constellations/:cid/threads/:tid'],
  ['member', 'PUT /constellations/:cid/threads/:tid/follow', { following: true }],
  ['member', 'POST /constellations/:cid/threads/:tid/read'],
  ['admin', 'PATCH /constellations/:cid/threads/:tid', { tagIds: [] }],
  ['admin', 'DELETE /constellations/:cid/threads/:tid'],
  ['member', 'GET /constellations/:cid/events'],
  ['member', 'PUT /constellations/:cid/events/:id/rsvp', { answer: 'going' }],
  ['member', 'POST /constellations/:cid/welcome', { agreed: true }],
  ['member', 'PUT /constellations/:cid/me/roles', { roleIds: [] }],
  ['member', 'POST /constellations/:cid/onboarding/answers', { answers: {} }],
  ['member', 'POST /constellations/:cid/read'],
  ['member', 'PUT /constellations/:cid/notify', { level: 'all' }],
  ['member', 'PUT /constellations/:cid/nebulas/:nid/notify', { level: 'all' }],
  ['member', 'PUT /constellations/:cid/nebulas/:nid/pin'],
  ['member', 'DELETE /constellations/:cid/nebulas/:nid/pin'],
  ['member', 'POST /constellations/:cid/nebulas/:voice/voice'],
  ['owner', 'POST /constellations/:cid/nebulas/:voice/voice/mute', ({ peer }) => ({ userId: peer })],
  ['owner', 'POST /constellations/:cid/nebulas/:voice/voice/disconnect', ({ peer }) => ({ userId: peer })],
  ['admin', 'GET /constellations/:cid/requests'],
  ['admin', 'POST /constellations/:cid/requests/:asking/approve'],
  ['admin', 'GET /constellations/:cid/bans'],
  ['admin', 'GET /constellations/:cid/moderation'],
  ['admin', 'POST /constellations/:cid/roles', { name: 'Cook' }],
  ['owner', 'PUT /constellations/:cid/roles/order', ({ rid }) => ({ ids: [rid] })],
  ['owner', 'PATCH /constellations/:cid/roles/:rid', { name: 'Captains' }],
  ['owner', 'DELETE /constellations/:cid/roles/:rid'],
  ['admin', 'GET /constellations/:cid/integrations'],
  [
    'admin',
    'POST /constellations/:cid/integrations/keys',
    { name: 'Clerk', lifetime: 'never', password: PASSWORD },
  ],
  ['owner', 'POST /constellations/:cid/integrations/keys/:id/reset', { password: PASSWORD }],
  ['owner', 'DELETE /constellations/:cid/integrations/keys/:id'],
  ['admin', 'GET /constellations/:cid/tools'],
  ['admin', 'PUT /constellations/:cid/tools/giveaways', { enabled: true }],
  ['admin', 'GET /constellations/:cid/live-alerts'],
  ['admin', 'DELETE /constellations/:cid/live-alerts/none'],
  ['admin', 'PATCH /constellations/:cid', { color: 'lagoon' }],
  ['admin', 'PUT /constellations/:cid/icon', PICTURE],
  ['admin', 'DELETE /constellations/:cid/icon'],
  ['admin', 'PUT /constellations/:cid/layout', { categories: [], nebulas: [] }],
  ['admin', 'POST /constellations/:cid/categories', { name: 'Galley' }],
  ['admin', 'PATCH /constellations/:cid/categories/:id', { name: 'Deck' }],
  ['admin', 'DELETE /constellations/:cid/categories/:id'],
  ['admin', 'POST /constellations/:cid/nebulas', { name: 'ropes', kind: 'text' }],
  ['admin', 'PATCH /constellations/:cid/nebulas/:nid', { topic: 'Knots' }],
  ['admin', 'DELETE /constellations/:cid/nebulas/:nid'],
  ['owner', 'PUT /constellations/:cid/members/:peer/roles', ({ admin }) => ({ roleIds: [admin] })],
  ['owner', 'POST /constellations/:cid/members/:peer/timeout', { length: '1h' }],
  ['owner', 'DELETE /constellations/:cid/members/:peer/timeout'],
  ['owner', 'POST /constellations/:cid/members/:peer/kick'],
  ['owner', 'POST /constellations/:cid/members/:second/ban'],
  ['admin', 'DELETE /constellations/:cid/bans/:banned'],
  ['owner', 'DELETE /constellations/:shed', { name: 'Shed' }],
  ['owner', 'POST /constellations/:cid/transfer', ({ mate }) => ({ userId: mate })],
];

/** A nebula that can be hidden is only in the constellations that are always there. */
const IN_OLD_ONES: Call[] = [['member', 'PUT /constellations/:cid/me/nebulas/:optional', { shown: true }]];

/** Made by anybody who is signed in: for a door, or for what is one's own there. */
const FOR_EVERYBODY = [
  'DELETE /stickers/:id',
  'GET /constellations/links/:code',
  'POST /constellations/links/:code/join',
  'POST /constellations/invites/:id/dismiss',
  'POST /constellations/:cid/join',
  'DELETE /constellations/:cid/request',
  'POST /constellations/:cid/leave',
  'GET /constellations/:cid/icon/:version',
  'GET /constellations/:cid/banner/:version',
];

/**
 * The table above calls this inside a function, so the hour runs from the moment of the call.
 * Calling it directly there would fail on loading, since this constant isn't set yet at that
 * point.
 */
const inAnHour = () => new Date(Date.now() + 3_600_000).toISOString();

/**
 * Goes out without a token and returns the ids of what was made, under the same names as in the
 * request: messages, chats or constellations.
 */
const seed = async (what: object) => (await call('POST', '/_controls/seed', what)).json;

/** Asks as somebody who may, and returns the answer. */
async function made(by: SignedIn, path: string, body: object) {
  const { status, json, text } = await by.ask('POST', path, body);
  // Stops the test at the step that failed. Otherwise a missing id would end up in later paths,
  // and a refusal there would look like the one being tested for.
  if (status >= 400) throw new Error(`${path}: ${text}`);
  return json;
}

/** Puts into a chat what all those calls are about. */
async function fillChat(by: SignedIn, username: string, conversations: string): Promise<Ids> {
  const home = `/conversations/${conversations}`;
  // Gives the message a preview picture, which the calls for preview-image and for removing the
  // preview both need.
  const linkPreview = { url: 'https://shore.example/anemones', image: { width: 960, height: 500 } };
  const [mid] = (
    await seed({ messages: [{ chat: conversations, from: username, body: 'Look!', linkPreview }] })
  ).messages;
  const attach = async () => (await made(by, `${home}/attachments`, FILE)).attachment.id;
  // Two uploads, because the rules differ: aid stays unsent and is only its uploader's, while sent
  // goes into a message below and may be fetched by whoever is in the chat.
  const [aid, sent] = [await attach(), await attach()];
  await made(by, `${home}/messages`, { attachmentIds: [sent] });
  const poll = (await made(by, `${home}/polls`, { question: 'Tea?', options: ['Yes', 'No'] })).message.id;
  const game = (await made(by, `${home}/games`, { kind: 'tictactoe' })).message.id;
  // Two are needed because the table uses up both: the first is edited and then sent, the second
  // is deleted.
  for (const body of ['One', 'Two']) await made(by, `${home}/scheduled`, { body, sendAt: inAnHour() });
  const { scheduled } = (await by.ask('GET', `${home}/scheduled`)).json;
  // Asks directly because made has no way to pass the content type.
  const stickers = (await by.ask('POST', '/stickers', PICTURE, 'image/png')).json.sticker.id;
  return {
    conversations,
    mid,
    aid,
    sent,
    poll,
    game,
    sid: scheduled[0].id,
    other: scheduled[1].id,
    stickers,
  };
}

/** Those who get through though they may not, and whoever may and doesn't: then a call isn't what it should be. */
async function wrong(calls: Call[], ids: Ids, may: SignedIn | null, others: (who: string) => object) {
  const found: string[] = [];
  // One call after the other, since later calls build on earlier ones: a reaction is put before it
  // is taken away, and the message is deleted last.
  for (const [who, line, given] of calls) {
    const [method = '', path = ''] = line.split(' ');
    // ":id" goes first and takes its key from the segment before it, so
    // "/constellations/:cid/links/:id" uses ids.links and then ids.cid. The other way round, ":id"
    // would be looked up as "id", which the fixtures don't have. Any other name without an id
    // stays in the path as a plain word.
    const address = path
      .replace(/([\w-]+)\/:id/g, (_, kind) => `${kind}/${ids[kind]}`)
      .replace(/:(\w+)/g, (_, name) => ids[name] ?? name);
    // Built once per call, so those who must be refused send exactly what the permitted person
    // sends. A difference in the answer then comes from who is asking.
    const body = typeof given === 'function' ? given(ids) : given;
    const type = body === PICTURE ? 'image/png' : undefined;
    // The others try before the permitted person does. Were it the other way round, a DELETE would
    // already have removed the thing, and they would be refused for its absence and not for their
    // standing.
    for (const [name, other] of Object.entries(others(who)) as [string, SignedIn][]) {
      if ((await other.ask(method, address, body, type)).status < 400) found.push(`${name}: ${line}`);
    }
    // Shows that the address and body are good, without which a refusal of the others would prove
    // little, as any status from 400 up counts as one. With null for may this half is skipped.
    // Problems are gathered, not thrown, so one run names them all.
    const answer = await may?.ask(method, address, body, type);
    if (answer && answer.status >= 400) found.push(`${line} is refused: ${answer.text}`);
  }
  return found;
}

test('without a token that still works, nothing answers but what leads to one', async () => {
  await start();
  const theo = await signIn('theo');
  // The token stays in theo.token after the logout, so it can be tried below as one that used to
  // work.
  await theo.ask('POST', '/auth/logout');
  const open: string[] = [];
  for (const { method, path } of routes()) {
    // A parameter with choices in braces becomes its first choice, so ":kind{avatar|header}" turns
    // into "avatar" and the route still matches. Any other parameter becomes "x".
    const address = path.replace(/:\w+(\{(\w+).*?\})?/g, (_, __, choice) => choice ?? 'x');
    const body = method === 'GET' ? undefined : {};
    const answers = [await call(method, address, body), await call(method, address, body, theo.token)];
    // Anything but 401 counts as open, even a 400 or 404, because it means the request got past
    // the sign-in check. One such answer of the two is enough.
    if (answers.some(({ status }) => status !== 401)) open.push(`${method} ${path}`);
  }
  // Compared in the order routes() gives. A route that should work without signing in has to be
  // added here at its place.
  expect(open).toEqual([
    'GET /status',
    'GET /',
    'GET /rtc/v1/validate',
    'POST /auth/login/code',
    'POST /auth/login/resend',
    'GET /auth/signups',
    'GET /auth/username-available',
    'POST /auth/register',
    'POST /auth/forgot-password',
    'GET /i/:code/info',
    'GET /media/:id/:file',
    'GET /watch/player',
    'GET /watch/player/clock.webm',
    'GET /watch/player/pictures/:name',
    'POST /auth/qr/:id',
    'POST /errors',
  ]);
});

test('every call about a chat, a call or a constellation is tried below', async () => {
  await start();
  const calls = [IN_CHATS, IN_CALLS, IN_GROUPS, IN_CONSTELLATIONS, IN_OLD_ONES].flat();
  // Queries are cut off because routes are listed without them. The lines in FOR_EVERYBODY serve
  // only here, as known exceptions; no test in these tables' runs makes those calls.
  const tried = [...FOR_EVERYBODY, ...calls.map(([, line]) => line.replace(/\?.*/, ''))];
  // Looks only at paths with a parameter after one of the four prefixes, so a plain "POST /calls"
  // isn't demanded.
  const untried = routes()
    .filter(({ path }) => /^\/(conversations|calls|constellations|stickers)\/.*:/.test(path))
    .map(({ method, path }) => `${method} ${path}`)
    .filter((line) => {
      // Each parameter of the route matches any one segment of a listed line, whether a
      // placeholder or a fixed word: a route ending in "/tools/:tool" would be covered by
      // "/tools/giveaways". The method is part of the line, so a GET doesn't cover a DELETE.
      const form = new RegExp(`^${line.replace(/:\w+(\{.*?\})?/g, '[^/]+')}$`);
      return !tried.some((one) => form.test(one));
    });
  expect(untried).toEqual([]);
});

test('in a chat and its call, only its people get through, and only the author where it’s theirs', async () => {
  await start();
  const [theo, maya, ezra, kofi] = [
    await signIn('theo'),
    await signIn('maya'),
    await signIn('ezra'),
    await signIn('kofi'),
  ];
  const { chats } = await seed({
    chats: [{ key: 'hikes', name: 'Hikes', members: ['theo', 'maya', 'kofi'] }],
  });
  // Kofi was a member and is taken out before anything is tried, to show that having once been
  // there opens nothing.
  await theo.ask('DELETE', `/conversations/${chats.hikes}/members/${kofi.id}`);
  // Maya joins those to be refused only where the standing includes "own", "own talk" among them.
  // Elsewhere she is a member who may make the call.
  const others = (who: string) => ({
    stranger: ezra,
    removed: kofi,
    ...(who.includes('own') && { member: maya }),
  });
  const ids = await fillChat(theo, 'theo', chats.hikes);
  const friends = (await theo.ask('GET', '/friends')).json.friends.map(({ id }: { id: string }) => id);
  // The group calls add this friend and then remove them. Maya is in the group already, and kofi
  // has to stay outside as the removed one.
  ids.friend = friends.find((id: string) => id !== maya.id && id !== kofi.id);
  ids.calls = (await made(theo, '/calls', { conversationId: chats.hikes })).call.id;
  expect(await wrong([...IN_CALLS, ...IN_CHATS], ids, theo, others)).toEqual([]);
  // Uploaded beforehand because ":photo" stands for the version, which is known only from this
  // answer.
  const { json } = await theo.ask('PUT', `/conversations/${chats.hikes}/photo`, PICTURE, 'image/png');
  expect(await wrong(IN_GROUPS, { ...ids, photo: json.photoVersion }, theo, others)).toEqual([]);

  // Whatever the one who is blocked has there, it no longer reaches the other.
  const direct = (await maya.ask('GET', '/conversations')).json.conversations.find(
    ({ partner }: Conversation) => partner?.username === 'theo',
  );
  // Everything is made before the block, while theo can still write there. Afterwards it all
  // exists, so a refusal comes from the block and not from something missing.
  const theirs = await fillChat(theo, 'theo', direct.id);
  theirs.calls = (await made(theo, '/calls', { conversationId: direct.id })).call.id;
  await maya.ask('POST', `/blocks/${theo.id}`);
  // Only calls that need the right to write are tried, "own talk" included. Reading and tidying up
  // one's own side aren't claimed to be closed by a block.
  const reaching = [...IN_CALLS, ...IN_CHATS].filter(([who]) => who.includes('talk'));
  // Nobody is passed as the permitted one, since these calls are expected to be refused and no one
  // has to succeed with them.
  expect(await wrong(reaching, theirs, null, () => ({ blocked: theo }))).toEqual([]);
});

test('in a constellation, nobody outside gets through, and nobody of one rank too low', async () => {
  await start();
  const names = ['greta', 'milo', 'theo', 'sam', 'maya', 'ezra', 'jonas', 'kofi', 'priya'] as const;
  // Starts empty under a cast; the loop below fills in every name before any is taken out.
  const people = {} as Record<(typeof names)[number], SignedIn>;
  for (const name of names) people[name] = await signIn(name);
  const { greta, milo, theo, sam, maya, ezra, jonas, kofi, priya } = people;
  // Three admins, because the calls use them up: theo is kicked as ":peer", sam is banned as
  // ":second", and milo must keep his rank to the end, first as the one refused and then as the
  // new owner.
  const admins = { milo: ['Admin'], theo: ['Admin'], sam: ['Admin'] };
  // The ids come in the order of the list. The second constellation is there just to be deleted,
  // so that the first survives for the transfer, which comes after it in the table.
  const [cid, shed] = (
    await seed({
      friendships: [['greta', 'priya']],
      constellations: [
        {
          ...{ name: 'Ship', owner: 'greta', template: 'gaming', visibility: 'approval', forum: true },
          members: { ...admins, maya: [], jonas: [], kofi: [], harbourmaster: [] },
          links: ['SHIPCODE'],
          events: [{ startsInMs: 3_600_000 }],
        },
        { name: 'Shed', owner: 'greta', members: { ...admins, maya: [] } },
      ],
    })
  ).constellations;
  const home = `/constellations/${cid}`;
  // Prepares three people outside: jonas has left, kofi is banned, and priya's join is waiting as
  // a request because the constellation asks for approval. The table later approves her and lifts
  // the ban on kofi.
  await made(jonas, `${home}/leave`, {});
  await made(greta, `${home}/members/${kofi.id}/ban`, {});
  await made(priya, `${home}/join`, { note: 'Aye' });
  await made(greta, `${home}/roles`, { name: 'Captain' });
  const { constellation } = (await greta.ask('GET', home)).json;
  const nebula = (name: string) => constellation.nebulas.find((one: { name: string }) => one.name === name);
  const role = (name: string) => constellation.roles.find((one: { name: string }) => one.name === name).id;
  // Puts Captain above Admin, so that changing it is beyond an admin like milo. Below Admin, the
  // calls marked "owner" for this role wouldn't test the limit.
  await greta.ask('PUT', `${home}/roles/order`, { ids: [role('Captain'), role('Admin')] });
  // Carries the Admin role, the same rank as milo's, which is why resetting or deleting this key
  // is listed as the owner's.
  const key = { name: 'Mate', lifetime: 'never', password: PASSWORD, roleId: role('Admin') };
  await made(greta, `${home}/integrations/keys`, key);
  const [text, voice, forum] = [nebula('general'), nebula('Campfire'), nebula('questions')];
  // Theo has to be in the voice nebula for the owner to mute and disconnect him there.
  await made(theo, `${home}/nebulas/${voice.id}/voice`, {});
  await made(greta, `${home}/commands/run`, { nebulaId: text.id, input: '/muster' });
  // Read before fillChat writes into the same chat: the last message is then still the one from
  // the command, whose button the table presses.
  const { messages } = (await greta.ask('GET', `/conversations/${text.conversationId}/messages`)).json;
  const ask = async (path: string) => (await greta.ask('GET', home + path)).json;
  // Keys such as links, keys, events and categories serve the ":id" after that segment. The same
  // chat is given as conversations by fillChat and as chats here, because it is reached under both
  // paths.
  const ids = {
    ...(await fillChat(greta, 'greta', text.conversationId)),
    ...{ cid, shed, nid: text.id, voice: voice.id, forum: forum.id, chats: text.conversationId },
    ...{ rid: role('Captain'), admin: role('Admin'), asked: messages.at(-1).id },
    ...{ peer: theo.id, second: sam.id, mate: milo.id, asking: priya.id, banned: kofi.id, friend: priya.id },
    tid: (await made(greta, `${home}/nebulas/${forum.id}/threads`, { title: 'How far?' })).thread.id,
    links: (await ask('/links')).links[0].id,
    keys: (await ask('/integrations')).keys[0].id,
    events: (await ask('/events')).events[0].id,
    categories: constellation.categories[0].id,
  };
  // Each of these three groups contains the one before it, so whoever is refused at a low rank is
  // tried again at every higher one.
  const outside = { stranger: ezra, gone: jonas, banned: kofi };
  const inside = { ...outside, 'plain member': maya };
  const below = { ...inside, 'one rank below': milo };
  // What is "own" here was made by the owner, so even milo, an admin, must be refused. For the
  // rest only people outside are tried, since a plain member may see and write.
  const inChats = (who: string) => (who.includes('own') ? below : outside);
  // Has to run before the constellation's own calls, which delete the nebula this chat belongs to.
  expect(await wrong(IN_CHATS, ids, greta, inChats)).toEqual([]);
  const old: ConstellationDetail[] = [];
  // Loads each of maya's constellations in full to find one nebula marked optional; the one made
  // above isn't used for this.
  for (const { id } of (await maya.ask('GET', '/constellations')).json.constellations) {
    old.push((await maya.ask('GET', `/constellations/${id}`)).json.constellation);
  }
  const street = old.find(({ name }) => name === 'Lantern Street');
  const optional = street?.nebulas.find((one) => one.optional)?.id ?? '';
  const inStreet = { cid: street?.id ?? '', optional };
  expect(await wrong(IN_OLD_ONES, inStreet, maya, () => ({ stranger: ezra }))).toEqual([]);
  // From the rank a call needs to those who must fail at it: "member" tries people outside,
  // "admin" adds maya, and "owner" adds milo as well.
  const others: Record<string, object> = { member: outside, admin: inside, owner: below };
  // Greta makes every permitted call. Giving the constellation away is last in the table because
  // she is no longer its owner afterwards.
  expect(await wrong(IN_CONSTELLATIONS, ids, greta, (who) => others[who] ?? {})).toEqual([]);
});
