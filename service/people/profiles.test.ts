/*
 * Seeds a small world through the service's HTTP calls and compares what different people can
 * learn about Bruno from his profile, activity and games. Two helpers carry the tests: one builds
 * Bruno with something to hide, the other flattens three answers into one plain object that can be
 * compared whole. The same questions are asked before and after a setting or a block changes, so a
 * difference comes from that change. The last test also listens on sockets, where waiting has to
 * begin before the event is caused.
 */
import type { GameEntry } from '@/core/constellationRecords';
import type { ActivityList, BoardTile, ProfileView } from '@/core/records';
import { call, connect, next, type SignedIn, signIn, start } from '../../test/visitors';
import { played } from './playedGames';

const STEAM = 'https://steamcommunity.com/id/bruno';

/** Bruno's profile, with a friend of both of them and of his constellations one that only invites let in. */
async function meetBruno(about: object = {}) {
  await start();
  const now = new Date().toISOString();
  // The hidden game goes on the board as well as into the list. That lets a test see that the list
  // leaves 'Deep Quiet' out while the board still names it, without hours.
  const games = [played('Goat Island', 7, now), { ...played('Deep Quiet', 90, now), hidden: true }];
  await call('POST', '/_controls/seed', {
    people: [{ username: 'bruno', games, steamUrl: STEAM, ...about }, { username: 'ada' }],
    friendships: [
      ['bruno', 'maya'],
      ['bruno', 'theo'],
    ],
    constellations: [
      { name: 'Open door', owner: 'bruno', visibility: 'public' },
      { name: 'Back room', owner: 'bruno', visibility: 'invite', members: { ada: [] } },
    ],
  });
  const bruno = await signIn('bruno');
  // The service makes up the ids of the constellations, so the board can only be put together once
  // they are seeded and Bruno can ask for them.
  const { constellations } = (await bruno.ask('GET', '/constellations')).json;
  const board = [
    { kind: 'games', games: games.map(({ name }) => ({ name })) },
    ...constellations.map(({ id }: { id: string }) => ({ kind: 'constellation', constellationId: id })),
  ];
  await bruno.ask('PATCH', '/users/me/profile', { board });
  return bruno;
}

/** Everything that a profile tells somebody, in the words that stand there. */
async function told(viewer: SignedIn, { id }: SignedIn, as = '') {
  const ask = async (path: string) => (await viewer.ask('GET', path)).json;
  const profile: ProfileView = await ask(`/users/${id}/profile${as}`);
  const { items }: ActivityList = await ask(`/users/${id}/activity${as}`);
  const { games }: { games: GameEntry[] } = await ask(`/games/user/${id}${as}`);
  // Hours stand behind a game only where the tile has seconds: 25200 / 3600 gives 'Goat Island 7
  // h', while no seconds leave the bare name. Tiles of other kinds add nothing.
  const onBoard = (tile: BoardTile) =>
    tile.kind === 'games'
      ? tile.games.map(({ name, seconds }) => (seconds ? `${name} ${seconds / 3600} h` : name))
      : tile.kind === 'constellation'
        ? [tile.constellation.name]
        : [];
  // Activity is sorted so that its order doesn't matter to a comparison. The board keeps its
  // order, since that is Bruno's own.
  return {
    board: profile.board.flatMap(onBoard),
    games: games.map(({ name }) => name),
    steam: profile.steamUrl,
    activity: (items ?? []).map(({ game, constellation }) => game ?? constellation?.name).sort(),
    mutualFriends: profile.counts.mutualFriends,
  };
}

test('games that are kept to oneself show nowhere, nor do constellations that one can’t join', async () => {
  const bruno = await meetBruno();
  const [maya, ada] = [await signIn('maya'), await signIn('ada')];
  const forFriends = {
    board: ['Goat Island 7 h', 'Deep Quiet', 'Open door'],
    games: ['Goat Island'],
    steam: STEAM,
    activity: ['Goat Island', 'Open door'],
    mutualFriends: 1,
  };
  expect(await told(maya, bruno)).toEqual(forFriends);
  // Bruno looks at himself as a friend would and sees the same, but he is still the one who asks,
  // so no mutual friends are counted.
  expect(await told(bruno, bruno, '?as=friend')).toEqual({ ...forFriends, mutualFriends: 0 });

  // Activity is opened to everyone just as games are closed, which shows that a closed list of
  // games also takes 'Goat Island' out of an open activity.
  await bruno.ask('PATCH', '/users/me/profile', { privacy: { activity: 'everyone', mutuals: 'only_me' } });
  await bruno.ask('PUT', '/games/me/settings', { visibility: 'only_me' });
  expect(await told(maya, bruno)).toEqual({
    board: ['Goat Island', 'Deep Quiet', 'Open door'],
    games: [],
    steam: null,
    activity: ['Open door'],
    mutualFriends: 0,
  });
  // Ada is a member of the constellation that needs an invite, so she does see it. The tile is
  // there, and what Maya misses depends on who looks.
  expect((await told(ada, bruno)).board).toContain('Back room');
});

test('whoever is blocked learns nothing of somebody, whichever way they ask', async () => {
  const bruno = await meetBruno({ gamesVisibility: 'everyone' });
  const ada = await signIn('ada');
  // Theo is Bruno's friend already, so this makes him the one mutual friend that the card counts
  // before the block.
  await call('POST', '/_controls/seed', { friendships: [['ada', 'theo']] });
  const { constellations } = (await ada.ask('GET', '/constellations')).json;
  const card = `/constellations/${constellations[0].id}/members/${bruno.id}/card`;
  const asked = async () => [
    (await ada.ask('GET', card)).json.mutualCount,
    (await ada.ask('GET', `/games/user/${bruno.id}`)).json.games.length,
    (await ada.ask('GET', `/users/${bruno.id}/profile`)).status,
  ];
  // Bruno's games are open to everyone here, so Ada sees one without being his friend. Without
  // these first values, the zeros after the block would prove nothing.
  expect(await asked()).toEqual([1, 1, 200]);
  await bruno.ask('POST', `/blocks/${ada.id}`);
  expect(await asked()).toEqual([0, 0, 404]);
});

test('a new glow is told to both, as soon as both have written', async () => {
  const bruno = await meetBruno();
  const maya = await signIn('maya');
  const sockets = [bruno, maya].map(({ token }) => connect({ token }));
  await Promise.all(sockets.map((socket) => next(socket, 'connect')));
  const { conversation } = (await maya.ask('POST', '/conversations/dm', { userId: bruno.id })).json;
  const write = (from: SignedIn) =>
    from.ask('POST', `/conversations/${conversation.id}/messages`, { body: 'Hi' });
  const days = async (of: SignedIn, friend: SignedIn) =>
    (await of.ask('GET', '/social')).json.glows[friend.id]?.days;
  await write(maya);
  expect(await days(maya, bruno)).toBeUndefined();
  // Waiting starts before Bruno writes, or the event could pass before anybody listens for it.
  const areTold = Promise.all(sockets.map((socket) => next(socket, 'social:changed')));
  await write(bruno);
  await areTold;
  expect([await days(maya, bruno), await days(bruno, maya)]).toEqual([1, 1]);
});
