/*
 * Runs the store of friends' streams against a local service that the tests steer, and checks what
 * the store ends up holding. Streams reach it by two paths, the answer to a refresh and the live
 * events, and the tests set one against the other. Events arrive in their own time, so what they
 * lead to is awaited with eventually before it is compared.
 */
import type { FriendStream } from '@/rules';
import { eventually, localService } from '../../test/client';

const service = localService();

/**
 * The title defaults to the site's name, so that a title read from the store also tells which site
 * won.
 */
const stream = (source: 'twitch' | 'kick', title: string = source): Omit<FriendStream, 'userId'> => ({
  source,
  title,
  game: null,
  url: source === 'twitch' ? 'https://www.twitch.tv/sailing' : 'https://kick.com/sailing',
  startedAt: '2030-01-01T10:00:00Z',
});
const streaming = (...streams: object[]) => service.steer('set', { people: { sailor: { streams } } });

test('one stream of each friend is shown, and what is muted or over goes', async () => {
  const { people } = await service.steer<{ people: Record<string, string> }>('seed', {
    people: [{ username: 'viewer' }, { username: 'sailor', streams: [stream('twitch'), stream('kick')] }],
    friendships: [['viewer', 'sailor']],
  });
  const sailor = people.sailor as string;
  const viewer = await service.signIn('viewer');
  const live = () => viewer.useFriendsLive.getState().live[sailor]?.title;
  // Started twice, yet the count below must be one request: the second start may not lead to
  // another.
  viewer.startFriendsLive();
  viewer.startFriendsLive();
  const asked = await service.calls();
  viewer.startRealtime();
  // Sailor is live on both sites, and a refresh prefers twitch wherever it stands in the answer.
  await eventually(() => expect(live()).toBe('twitch'));
  expect((await asked()).filter(({ path }) => path === '/connections/friends-live')).toHaveLength(1);

  // The end of the other site's stream says nothing of this one.
  const emit = (payload: object) =>
    service.steer('emit', { to: ['viewer'], event: 'friend:live', payload: { userId: sailor, ...payload } });
  await emit({ source: 'kick', live: null });
  // With showLive false this counts as an end on kick, and the held stream is from twitch, so it
  // stays.
  await emit({ source: 'kick', live: stream('kick', 'hidden'), showLive: false });
  await streaming(stream('twitch', 'new title'));
  await eventually(() => expect(live()).toBe('new title'));
  // An event replaces what is held whatever its site, unlike a refresh, so kick takes the place of
  // twitch here.
  await emit({ source: 'kick', live: stream('kick') });
  await eventually(() => expect(live()).toBe('kick'));
  await emit({ source: 'kick', live: null });
  await eventually(() => expect(live()).toBeUndefined());

  const muted = () => viewer.useFriendsLive.getState().muted;
  expect(await viewer.setLiveAlertsMuted(sailor, true)).toBeNull();
  // The service still has the twitch stream, so a refresh brings it back after the kick stream
  // ended. Muting takes no stream out of live.
  await viewer.refreshFriendsLive();
  expect([muted(), live()]).toEqual([[sailor], 'new title']);
  // A refused change must leave the muted list as it was.
  await service.steer('answer', { method: 'PUT', path: '/connections/muted-live/*', status: 500 });
  expect(await viewer.setLiveAlertsMuted(sailor, false)).toMatch(/went wrong/);
  expect(muted()).toEqual([sailor]);

  await viewer.endSessionLocally();
  expect([muted(), live()]).toEqual([[], undefined]);
});

test('what came live while the streams were asked for is not undone by the answer', async () => {
  await service.steer('seed', {
    people: [{ username: 'late' }, { username: 'skipper', streams: [] }],
    friendships: [['late', 'skipper']],
  });
  const late = await service.signIn('late');
  const titles = () => Object.values(late.useFriendsLive.getState().live).map(({ title }) => title);
  late.startFriendsLive();
  late.startRealtime();
  await eventually(() => expect(late.useStore.getState().connected).toBe(true));
  await late.refreshFriendsLive();
  // The empty answer is held back for 300 ms, long enough for the stream set below to arrive
  // first. The refresh then finds another state than it began with, and asks again instead of
  // storing the empty list.
  await service.steer('answer', {
    ...{ method: 'GET', path: '/connections/friends-live' },
    ...{ status: 200, body: { streams: [] }, delayMs: 300 },
  });
  const refreshed = late.refreshFriendsLive();
  await service.steer('set', { people: { skipper: { streams: [stream('kick', 'just begun')] } } });
  await eventually(() => expect(titles()).toEqual(['just begun']));
  await refreshed;
  expect(titles()).toEqual(['just begun']);
});
