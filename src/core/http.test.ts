/*
 * Drives the client's requests against a local service that is told what to answer, and checks the
 * result and the session they leave behind. Failures are expected as values with ok false, an
 * error code and a message, not as exceptions. Most tests sign in first, prepare the next answer,
 * then make the call, in that order.
 */
import { localService } from '../../test/client';

const GENERAL = 'Something went wrong on our end. Try again in a moment.';

const { steer, signIn, sessionOf, calls } = localService();

const answerNext = (status: number, body?: unknown) =>
  steer('answer', { method: 'GET', path: '/auth/me', status, body });

const signedIn = () => signIn('maya');

// The status decides the code where the body names none that counts: 409 is a conflict, 413 is
// invalid. A 426 or 503 without its special code is an ordinary server error. Among fields only
// texts are kept, so `age: 3` is dropped, and the first text serves as the message.
test.each([
  ['an empty 200', 200, undefined, { error: 'server_error', message: GENERAL }],
  ['a 409 with a message', 409, { message: 'Taken.' }, { error: 'conflict', message: 'Taken.' }],
  ['a file too big', 413, {}, { error: 'invalid', message: GENERAL }],
  ['a plain 426', 426, { error: 'other' }, { error: 'server_error', message: GENERAL }],
  ['a plain 503', 503, {}, { error: 'server_error', message: GENERAL }],
  [
    'messages for fields',
    400,
    { fields: { name: 'Too short.', age: 3 } },
    { error: 'invalid', message: 'Too short.', fields: { name: 'Too short.' } },
  ],
  ['fields without texts', 400, { fields: { age: 3 } }, { error: 'invalid', message: GENERAL, fields: {} }],
])('%s', async (_, status, body, expected) => {
  const { request } = await signedIn();
  await answerNext(status, body);
  expect(await request('GET', '/auth/me')).toEqual({ ok: false, ...expected });
});

test('lists and empty answers of success', async () => {
  const { request } = await signedIn();
  await answerNext(200, []);
  expect(await request('GET', '/auth/me')).toEqual({ ok: true, data: [] });
  // A 204 has no body by definition and succeeds with null, whereas the empty 200 above is an
  // error.
  await answerNext(204);
  expect(await request('GET', '/auth/me')).toEqual({ ok: true, data: null });
});

test('a call that gets no answer in time', async () => {
  const { request } = await signedIn();
  // The answer takes 300 ms and the call waits 50, so the time limit ends it.
  await steer('answer', { method: 'GET', path: '/auth/me', delayMs: 300 });
  const result = await request('GET', '/auth/me', undefined, { timeoutMs: 50 });
  expect(result).toMatchObject({ ok: false, error: 'unreachable' });
});

test('half an answer, as a phone hands it over, is none', async () => {
  const { request } = await signedIn();
  // The status is 200 but the JSON breaks off. That counts as a lost connection, unlike an empty
  // 200, which is the server's error.
  jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response('{"id":"a95d'));
  expect(await request('GET', '/auth/me')).toMatchObject({ ok: false, error: 'unreachable' });
});

test('a 401 signs out only the session whose token was refused', async () => {
  const client = await signedIn();
  const status = () => client.useSession.getState().status;
  await answerNext(401, { message: 'Wrong code.' });
  // Sent without the token, so the 401 says nothing about the session, and its own message is
  // kept.
  const open = await client.request('GET', '/auth/me', undefined, { auth: false });
  expect(open).toMatchObject({ error: 'unauthorized', message: 'Wrong code.' });
  expect(status()).toBe('signedIn');

  // This request leaves with the first session's token and is held back until another user has
  // signed in. Its refusal must not end the newer session.
  await steer('answer', { method: 'GET', path: '/auth/me', status: 401, hold: 'old' });
  const late = client.request('GET', '/auth/me');
  const { token, user } = await sessionOf('theo');
  await client.startSession(token, user, false);
  await steer('release', { hold: 'old' });
  expect(await late).toMatchObject({ error: 'unauthorized' });
  expect(status()).toBe('signedIn');

  // Here the refused token is the current one, so the session ends and leaves a note for the user.
  await answerNext(401);
  expect(await client.request('GET', '/auth/me')).toMatchObject({ message: 'Please log in again.' });
  expect(client.useSession.getState()).toMatchObject({
    status: 'signedOut',
    token: null,
    signedOutNote: 'You were signed out. Please log in again.',
  });
  expect(await client.request('GET', '/auth/me')).toMatchObject({ error: 'unauthorized' });
});

test('notices of a pause and of an update reach the session', async () => {
  const client = await signedIn();
  const paused = (message: string, since: string) => answerNext(503, { error: 'paused', message, since });
  await paused('Back at noon.', '1');
  expect(await client.request('GET', '/auth/me')).toMatchObject({
    error: 'paused',
    message: 'Back at noon.',
  });
  // The same message with a later `since` counts as the same pause, so the session keeps '1'. Only
  // the new text below replaces it, with '3'.
  await paused('Back at noon.', '2');
  await client.request('GET', '/auth/me');
  expect(client.useSession.getState().paused?.since).toBe('1');
  await paused('Back at one.', '3');
  await client.request('GET', '/auth/me');
  expect(client.useSession.getState().paused?.since).toBe('3');

  // The version is left out and becomes null. The address in the answer must not become the one
  // the session offers for the download.
  await answerNext(426, { error: 'update_required', downloadUrl: 'https://elsewhere.example' });
  expect(await client.request('GET', '/auth/me')).toMatchObject({ error: 'update_required' });
  const { updateRequired } = client.useSession.getState();
  expect(updateRequired).toMatchObject({ minVersion: null });
  expect(updateRequired?.downloadUrl).not.toContain('elsewhere');
});

test('what is put into a path stays one segment of it', async () => {
  const { path, request } = await signedIn();
  // The slash inside the value becomes %2F, so it can't start a new segment; é becomes its two
  // UTF-8 bytes.
  expect(path`/a/${'b/../c d'}?q=${'é&'}`).toBe('/a/b%2F..%2Fc%20d?q=%C3%A9%26');
  expect(path`/find?q=${''}`).toBe('/find?q=');
  const asked = await calls();
  // URL parsing resolves dot segments, so "/friends/.." would turn into "/" and the DELETE would
  // hit another path. These ids are answered with not_found here, and the empty list below shows
  // that nothing was sent.
  for (const id of ['', '.', '..']) {
    expect(await request('DELETE', path`/friends/${id}`)).toMatchObject({ ok: false, error: 'not_found' });
  }
  expect(await asked()).toEqual([]);
});

test('headers: the token only where it belongs, a type only with a body', async () => {
  const { request, requestRaw } = await signedIn();
  // Called before the requests and read after them, so that signing in isn't among the entries.
  const asked = await calls();
  await request('GET', '/auth/me');
  await request('GET', '/auth/signups', undefined, { auth: false });
  await requestRaw('POST', '/auth/login');
  const entries = await asked();
  // Keeps only whether a token was sent, not the token itself. The rows follow the order of the
  // three requests, which is why each is awaited.
  const sent = entries.map(({ headers }) => [!!headers.authorization, headers['content-type'] ?? null]);
  expect(sent).toEqual([
    [true, null],
    [false, null],
    [false, 'application/json'],
  ]);
  expect(entries[0]?.headers).toMatchObject({
    'x-quivel-version': '1.0.0',
    'x-quivel-platform': 'android',
    'x-quivel-features': 'threads',
  });
});
