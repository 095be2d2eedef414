/*
 * Holds the places to be looked at as plain data: an address, the presses that lead on from it,
 * and a text that shows the right thing has opened. Nothing is opened here; whoever imports the
 * lists does that. The two lists are apart because the same address can show different things to
 * the signed in and the signed out, as `/qr-login/nothing` does. Several names in `open` and
 * `held` are written as patterns, such as `Create$` or `(Join|You.re in)`, so a character with a
 * meaning there needs escaping, as in `\\+ from`.
 */
import { idOf } from '../service/server/ids';

/**
 * `open` names what is pressed in turn, by how its name begins, after what is `held`, and `shows` a text of what is
 * looked at.
 */
export type Look = { at: string; held?: string; open?: string[]; shows: string; wide?: boolean };

/**
 * The id is worked out from the words when the module loads, so addresses can be written down
 * without asking a server first. The string is the key: another letter, space or colon in it asks
 * `idOf` about something else, and the entries built on it would lead elsewhere. Most entries
 * below that look into a constellation use this one, and `threadAt` builds its paths on it, so a
 * change here reaches them all at once.
 */
const STREET = idOf('Lantern Street: constellation');
/**
 * A second constellation, used for the one entry that opens `settings/answers`. Its key has the
 * same form as the one above, the name followed by ': constellation'. The entry presses the
 * question that begins with 'How do you' and expects 'Pick one.' to show.
 */
const GUILD = idOf('Paper Lanterns Guild: constellation');
/**
 * Builds the address of a thread in the constellation above from two readable names. `nebula` is
 * the name as it is listed, such as 'swap-shelf', and `of` tells which thread is meant. In the
 * entries below `of` comes in two forms: a title alone, as in 'Nine jam jars, no jam', or a name
 * and a text, as in 'jonas: Whose ladder is in my hedge?'. Both go into the key letter for letter,
 * punctuation included, so they have to be written exactly as they are.
 */
const threadAt = (nebula: string, of: string) => {
  // One nebula has two ids, one for its chat and one for itself, and they differ by a single word
  // in the key. For 'swap-shelf' the keys are 'Lantern Street: chat swap-shelf' and 'Lantern
  // Street: nebula swap-shelf'. The order of the two words must match the order of the names on
  // the left, or the ids would trade places in the address without any type error, as both are of
  // the same type.
  const [chat, nid] = ['chat', 'nebula'].map((part) => idOf(`Lantern Street: ${part} ${nebula}`));
  // The thread's key is nested: it starts with the id of the chat, not its name, and then has a
  // space and `of`. The same title in two nebulas therefore gives two different keys. The nebula's
  // own id travels in the query as `nid`, while the path carries the constellation and the thread.
  // The result is a complete `at`, with its query, and the entries use it unchanged.
  return `/constellations/${STREET}/thread/${idOf(`${chat} ${of}`)}?nid=${nid}`;
};

/**
 * Every screen, sheet and dialog. Whoever adds one adds a line. All are looked at on a phone, by day, in the dark and in
 * high contrast; those marked `wide` also beside the left pane.
 */
export const SCREENS: Look[] = [
  { at: '/chats', shows: 'Theo Marchetti', wide: true },
  { at: '/chats', open: ['Band without'], shows: ' members', wide: true },
  { at: '/chats', open: ['Priya', 'More options'], shows: 'Mute' },
  { at: '/chats', open: ['Priya', 'Add photos'], shows: 'Camera' },
  { at: '/chats', open: ['Priya', 'Emoji'], shows: '😀' },
  { at: '/chats', open: ['Priya', 'Priya Raman: '], shows: 'Copy text' },
  { at: '/chats', open: ['Priya', 'You: ', 'Delete'], shows: 'Delete this message?' },
  { at: '/chats', open: ['Band without', 'Voice call'], shows: 'Ringing' },
  { at: '/chats', open: ['Sunday hikes', 'Voice call', 'Add people to call'], shows: 'In this group' },
  { at: '/groups', shows: 'Sunday hikes', wide: true },
  { at: '/chats', open: ['Band without', 'Band without a name, group settings'], shows: 'Notifications' },
  {
    at: '/chats',
    open: ['Band without', 'Band without a name, group settings', 'Add people'],
    shows: 'Pick friends to add',
  },
  { at: '/chats', open: ['Band without', 'More options', 'Choose who'], shows: 'Who should be rung?' },
  { at: '/new-chat', shows: 'Theo Marchetti' },
  { at: '/new-group', shows: 'Theo Marchetti' },
  { at: '/forward', shows: 'No message to forward' },
  { at: '/friends', shows: 'Kofi Mensah', wide: true },
  { at: '/friends', open: ['More options for Kofi'], shows: 'Report @kofi' },
  { at: '/add-friend?q=milo', shows: '@milo' },
  { at: '/i/nobody-123456', shows: "doesn't work anymore" },
  { at: '/profile/me', shows: 'Preview: how a friend', wide: true },
  { at: '/chats', open: ['Kofi', 'Kofi Mensah, view profile'], shows: 'Live on Twitch', wide: true },
  { at: '/games/me', open: ['1 hidden game'], shows: 'only you see it', wide: true },
  { at: '/games/me', open: ['Nine Small Islands,'], shows: 'Hide' },
  { at: '/settings/account', shows: 'Danger zone', wide: true },
  { at: '/settings/account', open: ['Change password'], shows: 'Sign out of all other devices' },
  { at: '/settings/account', open: ['Turn on two-step'], shows: 'Send code' },
  { at: '/qr-login/nothing', shows: "That isn't a Quivel sign-in code." },
  { at: '/edit-profile', shows: 'Usernames are permanent', wide: true },
  { at: '/edit-profile', open: ['Add to your board'], shows: 'Currently playing' },
  { at: '/edit-profile', open: ['Add to your board', 'Favorite games'], shows: 'Played on Quivel' },
  { at: '/edit-profile', open: ['Add to your board', 'A constellation I love'], shows: ' members' },
  { at: '/edit-profile', open: ['I’m into', 'Edit'], shows: 'sourdough' },
  { at: '/year', shows: 'messages sent' },
  { at: '/settings', shows: 'Log out', wide: true },
  { at: '/settings', open: ['Accent color'], shows: 'Quivel Lagoon' },
  { at: '/settings/notifications', shows: 'Quiet hours', wide: true },
  { at: '/settings/sound', shows: 'Mm-hm' },
  { at: '/settings/about', shows: 'Version' },
  { at: '/settings/connections', shows: 'Not linked yet', wide: true },
  { at: '/settings/connected-apps?linked=Harbour', shows: 'Trailhead Journal', wide: true },
  { at: '/settings/link-code', shows: 'Codes work once' },
  { at: '/constellations/you', shows: 'Edit profile', wide: true },
  { at: '/constellations/mentions', shows: 'Planting day is on', wide: true },
  { at: '/live/nobody', shows: 'The broadcast ended', wide: true },
  { at: `/constellations/${STREET}`, shows: 'over-the-fence', wide: true },
  { at: `/constellations/${STREET}`, open: ['over-the-fence'], shows: 'Somebody left a pie', wide: true },
  { at: `/constellations/${STREET}`, open: ['over-the-fence', 'Sam Okafor: Some'], shows: 'Time out Sam' },
  { at: `/constellations/${STREET}`, open: ['over-the-fence', '.*Notifications'], shows: 'Mute for' },
  { at: `/constellations/${STREET}`, open: ['swap-shelf'], shows: 'A cello stand', wide: true },
  { at: `/constellations/${STREET}`, open: ['swap-shelf', 'New signal'], shows: 'Send signal' },
  { at: threadAt('swap-shelf', 'Nine jam jars, no jam'), shows: 'Six for me?', wide: true },
  {
    at: threadAt('swap-shelf', 'Nine jam jars, no jam'),
    open: ['Priya Raman, Moderator: Six'],
    shows: 'Mark as the answer',
  },
  { at: threadAt('over-the-fence', 'jonas: Whose ladder is in my hedge?'), shows: '3 REPLIES', wide: true },
  { at: `/constellations/${STREET}/members`, shows: 'Kofi Mensah', wide: true },
  { at: `/constellations/${STREET}/members`, open: ['Kofi Mensah'], shows: 'Ban', wide: true },
  { at: `/constellations/${STREET}/members`, open: ['Kofi Mensah', 'Roles'], shows: 'Night owl' },
  { at: `/constellations/${STREET}`, open: ['Workshop'], shows: 'Join voice', wide: true },
  { at: `/constellations/${STREET}`, open: ['Workshop', 'Join voice'], shows: '1 in voice' },
  {
    at: `/constellations/${STREET}`,
    open: ['Workshop', '(Join|You.re in)', 'People in voice'],
    shows: 'In voice · 1',
  },
  { at: '/constellations/voice', shows: "You're not in a voice nebula" },
  { at: `/constellations/${STREET}/search`, open: ['\\+ from'], shows: 'Kofi Mensah', wide: true },
  { at: `/constellations/${STREET}/settings`, shows: 'Mark everything read', wide: true },
  { at: `/constellations/${STREET}/settings/overview`, shows: 'Banner color', wide: true },
  { at: `/constellations/${STREET}/settings/notifications`, shows: 'Nebulas that differ' },
  { at: `/constellations/${STREET}/settings/delete`, shows: 'removes every nebula' },
  { at: `/constellations/${STREET}/settings/nebulas`, shows: 'Hold a nebula', wide: true },
  {
    at: `/constellations/${STREET}/settings/nebulas`,
    open: ['garden'],
    shows: 'Owner and admins can',
  },
  {
    at: `/constellations/${STREET}/settings/nebulas`,
    open: ['Category The street', 'Who can see it'],
    shows: 'Hides every nebula',
  },
  { at: `/constellations/${STREET}/settings/members`, shows: 'No note', wide: true },
  { at: `/constellations/${STREET}/settings/invites`, shows: 'LANTERN41', wide: true },
  { at: `/constellations/${STREET}/settings/moderation`, shows: 'Drumming after ten', wide: true },
  { at: `/constellations/${STREET}/settings/integrations`, shows: 'Doorbell', wide: true },
  { at: `/constellations/${STREET}/settings/integration-new`, shows: 'Post in nebulas' },
  { at: `/constellations/${STREET}/settings/live-alerts`, shows: 'Slugs and Other Guests', wide: true },
  { at: `/constellations/${STREET}/settings/roles`, shows: 'Everyone gets this', wide: true },
  { at: `/constellations/${STREET}/settings/roles`, open: ['Night owl'], shows: 'Delete this role' },
  { at: `/constellations/${GUILD}/settings/answers`, open: ['How do you'], shows: 'Pick one.', wide: true },
  { at: '/constellations', shows: 'Adventure to new', wide: true },
  { at: '/constellations', open: ['Create$'], shows: 'House rules', wide: true },
  { at: '/constellations', open: ['Join with'], shows: 'Paste the invite link' },
  { at: '/constellations', held: 'Home', open: ['All chats'], shows: 'Unread · ' },
  { at: '/constellations', held: 'Home', open: ['New message'], shows: '@kofi' },
  { at: '/constellations', held: 'Home', open: ['Theo'], shows: 'rain jacket' },
  { at: `/constellations/${STREET}`, held: '(Home, back|Quivel home)', shows: 'All chats', wide: true },
  { at: '/chats', held: 'Constellations', shows: 'Inbox', wide: true },
  { at: '/chats', held: 'Constellations', open: ['over-the-fence in'], shows: 'Somebody left a pie' },
  { at: '/constellations/directory', shows: '4 constellations', wide: true },
  { at: '/constellations/directory', open: ['Ask to join'], shows: 'Moderators review' },
  { at: '/nowhere', shows: "There's nothing here" },
];

/** What somebody sees who isn't signed in. */
export const SIGNED_OUT: Look[] = [
  { at: '/login', shows: 'Welcome back!' },
  { at: '/login', open: ['Log in'], shows: 'Enter your username' },
  { at: '/register', open: ['Create account'], shows: 'Please agree' },
  { at: '/qr-login/nothing', shows: 'on this phone first' },
  { at: '/forgot', shows: 'Forgot your password?' },
];
