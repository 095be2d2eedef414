/*
 * Checks that unusable settings fall back to the defaults one by one, while valid ones beside them
 * are kept.
 */
import { connectionSettingsOf, DEFAULT_CONNECTION_SETTINGS } from './connections';

const ids = Array.from({ length: 250 }, (_, i) => `00000000-0000-4000-8000-${String(i).padStart(12, '0')}`);

// `nobody` and 7 are dropped before the cut, so 200 real ids remain and not 198.
test.each([
  ['nothing', null, {}],
  ['a text', 'all', {}],
  ['values of the wrong kind', { myGames: 0, showLink: 'yes', tellFriends: 'some', chosen: 'me' }, {}],
  ['some settings', { playing: false, tellFriends: 'off' }, { playing: false, tellFriends: 'off' }],
  ['too many friends', { chosen: ['nobody', 7, ...ids] }, { chosen: ids.slice(0, 200) }],
])('settings from %s', (_, value, expected) => {
  expect(connectionSettingsOf(value)).toEqual({ ...DEFAULT_CONNECTION_SETTINGS, ...expected });
});
