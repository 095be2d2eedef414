/*
 * Checks that cleanConstellationEvent drops events that lack something they need, fills the gaps
 * in those it keeps, and leaves out fields that a variant doesn't carry. The constants are valid
 * pieces that the cases spread and then spoil or extend, so that the changed detail decides the
 * result. Stream addresses have a table of their own, and the last test covers the word checks for
 * colors and permissions.
 */
import { isConstellationColor, isRoleColor } from './constellationColors';
import { cleanConstellationEvent as clean } from './constellationPayloads';
import { isPermission } from './constellations';

/**
 * The two sides of the length limit for ids. Where an id is required, 65 characters drop the
 * event; where it is optional, as with `callId`, they become null.
 */
const ID64 = 'i'.repeat(64);
const ID65 = 'i'.repeat(65);
const activity = { constellationId: 'c', nebulaId: 'n', conversationId: 'v', senderId: 's' };
const thread = { id: 't', nebulaId: 'n', title: 'Maps' };
/**
 * `extra` is unknown to the checks. The case of the whole reply expects it to survive, because a
 * message is passed on and not rebuilt.
 */
const message = { id: 'm', conversationId: 'v', senderId: 's', body: 'Hi', extra: [1] };
const invite = { id: 'i', constellation: { id: 'c' }, by: { id: 'u' } };
/**
 * Asks for an alert and has a valid title and start, so the outcome depends on the address and the
 * site.
 */
const live = (url: string, source = 'twitch') => ({
  userId: 'u',
  source,
  alert: true,
  live: { url, title: 'Speedrun', startedAt: '2030-05-01T12:00:00Z' },
});

// `constructor` would be found by a lookup in a plain object, which inherits it. The youtube case
// loses the whole event because its source is unknown; a bad address on a known site merely clears
// `live`, as a later test shows.
test.each<[string, string, unknown]>([
  ['an unknown name', 'constellation:exploded', { constellationId: 'c' }],
  ['a name that every object has', 'constructor', { constellationId: 'c' }],
  ['an id that is too long', 'constellation:updated', { constellationId: ID65 }],
  ['no payload', 'constellation:updated', null],
  ['a text for a payload', 'constellation:updated', 'c'],
  ['activity without a sender', 'constellation:activity', { ...activity, senderId: '' }],
  ['no voice', 'constellation:voice', { constellationId: 'c' }],
  ['a voice of no nebula', 'constellation:voice', { constellationId: 'c', voice: { userIds: ['u'] } }],
  ['an invite by nobody', 'constellation:invited', { invite: { ...invite, by: 'u' } }],
  [
    'a thread without a title',
    'thread:updated',
    { constellationId: 'c', thread: { ...thread, title: null } },
  ],
  [
    'a reply without a sender',
    'thread:message',
    { constellationId: 'c', thread, message: { ...message, senderId: null } },
  ],
  ['a stream on another site', 'friend:live', live('https://www.youtube.com/ann', 'youtube')],
])('dropped: %s', (_, name, payload) => {
  expect(clean(name, payload)).toBeNull();
});

// Several cases sit on a limit. The emoji takes two UTF-16 units, so a plain cut at 200 would keep
// half of it, and the preview has to end at 199. Of twelve tags ten remain and of four recent ids
// three, a member count of 3.7 becomes 3, and -1 people in voice become 0.
test.each<[string, string, unknown, object]>([
  ['an event without fields', 'inbox:changed', { constellationId: 'c' }, { type: 'inbox:changed' }],
  ['the longest id', 'constellation:updated', { constellationId: ID64 }, { constellationId: ID64 }],
  [
    'an unknown reason',
    'constellation:removed',
    { constellationId: 'c', reason: 'lost' },
    { reason: 'deleted' },
  ],
  [
    'mentions that are no ids',
    'constellation:activity',
    { ...activity, mentions: [7, '', 'a', 'b'] },
    { mentions: ['a', 'b'], alert: null },
  ],
  [
    'an alert with gaps',
    'constellation:activity',
    { ...activity, alert: 'mention', senderName: '', senderAvatarVersion: 'v'.repeat(50) },
    { alert: 'mention', senderName: 'Someone', preview: '', senderAvatarVersion: 'v'.repeat(40) },
  ],
  [
    'a preview cut inside an emoji',
    'constellation:activity',
    { ...activity, alert: 'message', preview: `${'x'.repeat(199)}🎲` },
    { preview: 'x'.repeat(199) },
  ],
  [
    'an empty voice nebula',
    'constellation:voice',
    { constellationId: 'c', voice: { nebulaId: 'n', userIds: [], callId: ID65, live: 'yes' } },
    { voice: { nebulaId: 'n', callId: null, userIds: [], live: false, sharing: [], muted: [] } },
  ],
  [
    'an invite with gaps',
    'constellation:invited',
    { invite: { ...invite, constellation: { id: 'c', color: 'gold', memberCount: 3.7 } } },
    {
      invite: {
        id: 'i',
        constellationId: 'c',
        name: 'A constellation',
        color: 'ember',
        iconVersion: null,
        memberCount: 3,
        by: { id: 'u', username: '', displayName: 'Someone', avatarVersion: null },
      },
    },
  ],
  [
    'an event that starts',
    'constellation:event',
    { constellationId: 'c', eventId: 'e', phase: 'started', inVoice: -1 },
    { phase: 'started', title: 'An event', voiceNebulaId: null, inVoice: 0 },
  ],
  [
    'a thread with many tags',
    'thread:updated',
    {
      constellationId: 'c',
      thread: { ...thread, title: '', tagIds: [...'abcdefghijkl'], recentIds: [...'abcd'], unread: 4 },
    },
    {
      thread: expect.objectContaining({
        title: '',
        tagIds: [...'abcdefghij'],
        recentIds: [...'abc'],
        unread: 0,
      }),
    },
  ],
  ['a reply, whole', 'thread:message', { constellationId: 'c', thread, message }, { message }],
  [
    'a friend who is live',
    'friend:live',
    { ...live('https://www.twitch.tv/ann_1'), headerVersion: 'a.b' },
    {
      live: {
        userId: 'u',
        source: 'twitch',
        title: 'Speedrun',
        game: null,
        url: 'https://www.twitch.tv/ann_1',
        startedAt: '2030-05-01T12:00:00Z',
      },
      alert: true,
      showLive: true,
      headerVersion: null,
    },
  ],
])('kept: %s', (_, name, payload, expected) => {
  // toMatchObject ignores fields that aren't listed, so these cases can't prove that a field is
  // absent; the next test does that.
  expect(clean(name, payload)).toMatchObject(expected);
});

test('what only some variants carry is absent from the others', () => {
  // `reply` is no known alert, so it becomes null and the preview goes with it. toEqual would fail
  // on a preview that was left in.
  expect(clean('constellation:activity', { ...activity, alert: 'reply', preview: 'Hi' })).toEqual({
    type: 'constellation:activity',
    ...activity,
    mentions: [],
    alert: null,
  });
  // `ended` is turned into `changed`, a phase that has no title.
  expect(
    clean('constellation:event', { constellationId: 'c', eventId: 'e', phase: 'ended', title: 'Quiz' }),
  ).toEqual({ type: 'constellation:event', constellationId: 'c', eventId: 'e', phase: 'changed' });
});

test.each([
  ['twitch', 'https://www.twitch.tv/Ann'],
  ['twitch', 'https://www.twitch.tv/ann/'],
  ['twitch', 'https://www.twitch.tv/ann?x=1'],
  ['twitch', 'https://www.twitch.tv/videos/ann'],
  ['twitch', 'https://twitch.tv/ann'],
  ['twitch', 'http://www.twitch.tv/ann'],
  ['twitch', 'https://www.twitch.tv/ann-1'],
  ['kick', 'https://kick.com.example/ann'],
  ['kick', 'javascript:alert(1)//kick.com/ann'],
])('an address that is no %s channel opens nothing: %s', (source, url) => {
  // The event itself survives, since user and source are valid. `alert` turns false although the
  // payload says true, because there is no stream to announce.
  expect(clean('friend:live', live(url, source))).toMatchObject({ live: null, alert: false });
});

test('only a vocabulary’s own words belong to it', () => {
  const kinds = [isRoleColor, isConstellationColor, isPermission];
  const belongs = (value: unknown) => kinds.map((is) => is(value));
  expect(belongs('gray')).toEqual([true, false, false]);
  expect(belongs('green')).toEqual([true, true, false]);
  // `['red']` becomes `red` when it is used as a property key, so a check by plain lookup would
  // accept the array.
  for (const value of ['Gray', 'constructor', '', 'owner', null, 3, ['red']])
    expect(belongs(value)).toEqual([false, false, false]);
});
