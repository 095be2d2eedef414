/*
 * Checks which patches come out of edited and saved fields, how a save runs against a local
 * service, and what a late answer does to the board draft. The table feeds pairs of fields to the
 * pure functions, without a server. The saving tests script the service's answers, then compare
 * the requests it received and the state the client holds.
 */
import { localService } from '../../../test/client';
import { loadDraftBoard, putTile, useBoardDraft } from './boardDraft';
import { hasChanges, type ProfileFields, profilePatch, statusPatch } from './profileChanges';

jest.mock('@/platform/uploadFile', () => require('../../../test/uploadFile'));

const saved: ProfileFields = {
  displayName: 'Ann Lee',
  pronouns: 'she/her',
  bio: 'Hello',
  board: [{ kind: 'playing' }],
  privacy: { board: 'everyone', activity: 'friends', mutuals: 'everyone' },
  status: 'invisible',
  statusText: 'Out',
  clearAfter: '1h',
};
/**
 * Name and bio go along in each profile patch, even where only another field was changed.
 */
const always = { displayName: 'Ann Lee', bio: 'Hello' };
/**
 * Read from the same source as in statusPatch, so the expected zone fits whatever machine runs the
 * tests.
 */
const { timeZone } = Intl.DateTimeFormat().resolvedOptions();

/**
 * A patch that is left out of the third part is expected to be undefined. There, before changes
 * what the server holds, not what was edited.
 */
type Case = [
  what: string,
  edits: Partial<ProfileFields>,
  sent: { profile?: object; status?: object; save?: false; before?: Partial<ProfileFields> },
];

// The blank after the name is the odd case: "Ann Lee " trims to the saved name, so no patch is
// made, yet hasChanges compares the untrimmed text and says true.
test.each<Case>([
  ['nothing', {}, { save: false }],
  ['a blank after the name', { displayName: 'Ann Lee ' }, {}],
  ['a new name', { displayName: ' Ann ' }, { profile: { displayName: 'Ann', bio: 'Hello' } }],
  ['no more pronouns', { pronouns: ' ' }, { profile: { ...always, pronouns: null } }],
  ['the same pronouns with blanks', { pronouns: ' she/her ' }, { save: false }],
  ['an emptied bio', { bio: '' }, { profile: { ...always, bio: null } }],
  ['another board', { board: [] }, { profile: { ...always, board: [] } }],
  [
    'another audience',
    { privacy: { ...saved.privacy, board: 'friends' } },
    { profile: { ...always, privacy: { board: 'friends', activity: 'friends', mutuals: 'everyone' } } },
  ],
  ['only the status', { status: 'dnd' }, { status: { status: 'dnd' } }],
  ['no more message', { statusText: '' }, { status: { status: 'invisible', statusText: '' } }],
  [
    'a message, which leaves the status as it is',
    { statusText: 'Back soon ' },
    { status: { status: 'invisible', statusText: 'Back soon', statusClearAfter: '1h', timeZone } },
  ],
  [
    'when the message clears',
    { clearAfter: 'today' },
    { status: { status: 'invisible', statusText: 'Out', statusClearAfter: 'today', timeZone } },
  ],
  [
    'when no message clears',
    { clearAfter: 'today' },
    { save: false, before: { statusText: '', clearAfter: 'never' } },
  ],
])('%s', (_, edits, { profile, status, save = true, before }) => {
  // Both sides get before, so only the edits differ. In the last case the held text is empty, and
  // "today" against "never" sends nothing, as there is no message to clear.
  const held = { ...saved, ...before };
  const now = { ...held, ...edits };
  expect(hasChanges(now, held)).toBe(save);
  expect(profilePatch(now, held)).toEqual(profile);
  expect(statusPatch(now, held)).toEqual(status);
});

// Both sides are equal here, so it is the third argument alone that makes the patches full.
test('after a save that failed, everything shown is sent: an audience that was set back is still open on the server', () => {
  expect(profilePatch(saved, saved, true)).toEqual({
    ...always,
    pronouns: 'she/her',
    board: saved.board,
    privacy: saved.privacy,
  });
  // Matched loosely, as the patch also carries the clearing choice and the time zone.
  expect(statusPatch(saved, saved, true)).toMatchObject({ status: 'invisible', statusText: 'Out' });
});

describe('saving', () => {
  const { steer, signIn, sessionOf, calls } = localService();
  const picture = { uri: 'data:image/gif;base64,R0lGODlhAQABAAAAACw=', type: 'image/gif' } as const;

  test('goes on after a failure, in order, and tells the first one', async () => {
    await steer('seed', { people: [{ username: 'ella' }] });
    const me = await signIn('ella');
    const refuse = (method: string, path: string, message: string) =>
      steer('answer', { method, path, status: 400, body: { message } });
    await refuse('PUT', '/users/me/header', 'No such picture.');
    await refuse('PATCH', '/users/me/profile', 'No such name.');
    const asked = await calls();
    const changes = { header: picture, profile: { displayName: 'Ella' }, photo: 'remove' } as const;
    // Both refusals happen, but the header's message came first and the name's doesn't replace it.
    expect(await me.saveProfile({ ...changes, status: { status: 'away' } })).toBe('No such picture.');
    const order = (await asked()).map(({ method, path }) => `${method} ${path}`);
    expect(order.slice(0, 4)).toEqual([
      'PUT /users/me/header',
      'PATCH /users/me/profile',
      'PATCH /users/me/status',
      'DELETE /users/me/avatar',
    ]);
    // The two refreshes start together and may arrive in either order, hence the sorting; the four
    // steps before them wait for one another.
    expect(order.slice(4).sort()).toEqual(['GET /auth/me', 'GET /users/me/status']);
    // The status was stored although the two steps before it were refused.
    expect(me.useStore.getState().myStatus?.status).toBe('away');
  });

  test('sends nothing more, and keeps no board, for somebody who has signed out', async () => {
    await steer('seed', { people: [{ username: 'finn' }, { username: 'gwen' }] });
    const me = await signIn('finn');
    me.loadDraftBoard([]);
    me.putTile({ kind: 'note', text: 'Finn was here' });
    // Holding this answer keeps the save inside its first step while the account changes.
    await steer('answer', { method: 'DELETE', path: '/users/me/header', hold: 'header' });
    const saving = me.saveProfile({ header: 'remove', profile: { displayName: 'Finn' } });
    await me.endSessionLocally();
    const gwen = await sessionOf('gwen');
    await me.startSession(gwen.token, gwen.user, false);
    // Counting begins after the held request, so the empty list below means that neither the
    // profile nor the refreshes followed.
    const asked = await calls();
    await steer('release', { hold: 'header' });
    // Null here says that the session was over, not that the save went through.
    expect(await saving).toBeNull();
    expect(await asked()).toEqual([]);
    expect(me.useBoardDraft.getState().board).toEqual([]);
  });
});

test('a late answer leaves the board that was changed meanwhile', () => {
  const note = (text: string) => ({ kind: 'note', text }) as const;
  const board = () => useBoardDraft.getState().board;
  loadDraftBoard([note('a')]);
  loadDraftBoard([note('b')]);
  expect(board()).toEqual([note('b')]);
  // Index 5 is past the end of a board of one, so c is appended: b, c. Index 0 then replaces b: d,
  // c. As that differs from the saved b, the answer e changes only what counts as saved.
  putTile(note('c'), 5);
  putTile(note('d'), 0);
  loadDraftBoard([note('e')]);
  expect(board()).toEqual([note('d'), note('c')]);
});
