/*
 * Renders the QR sign-in screen against a faked fetch and a faked clock. The fetch notes each call
 * in `asked`, and a test can replace `answer` to hold a POST back for as long as it likes. Both
 * are set anew before each test, as is the signed-in session.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useSession } from '@/core/session';
import { QrLogin } from './QrLogin';

const ID = 'AbCdEfGhIjKlMnOpQrSt_-';
const NOW = Date.parse('2030-05-01T12:00:00Z');

let asked: string[];
let answer: () => Promise<void>;

beforeEach(() => {
  jest.useFakeTimers({ now: NOW });
  useSession.setState({ status: 'signedIn', token: 't' });
  asked = [];
  answer = async () => {};
  // 3.4 s are rounded to 3; after 2 s more 1.4 becomes 1, and after another 0.4 becomes 0, which
  // ends the question.
  const request = { id: ID, expiresAt: new Date(NOW + 3400).toISOString(), deviceName: '', app: 'web' };
  globalThis.fetch = async (url, init) => {
    // Keeps only what follows `/qr/`, such as `POST <id>/decline`.
    asked.push(`${init?.method} ${String(url).replace(/.*\/qr\//, '')}`);
    if (init?.method === 'GET') return new Response(JSON.stringify(request));
    await answer();
    return new Response(null, { status: 204 });
  };
});
afterEach(() => jest.useRealTimers());

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

// One character too few, one too many, and one that isn't allowed.
test.each([ID.slice(1), `${ID}x`, ID.replace('_', '.')])('%s is no code, and nobody is asked', async (id) => {
  render(<QrLogin id={id} />);
  expect(screen.getByText("That isn't a Quivel sign-in code.")).toBeTruthy();
  expect(asked).toEqual([]);
});

test('the question ends with its last second', async () => {
  render(<QrLogin id={ID} />);
  expect(await screen.findByText('Quivel in a browser')).toBeTruthy();
  expect(screen.getByText('Quivel in a browser · code works for 3s')).toBeTruthy();
  act(() => jest.advanceTimersByTime(2000));
  expect(screen.getByText('Quivel in a browser · code works for 1s')).toBeTruthy();
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.getByText(/^That QR code has run out/)).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Sign in' })).toBeNull();
});

test('whoever has cancelled can neither cancel again nor sign the computer in', async () => {
  // Does nothing until the POST calls `answer`, which puts the promise's own resolver here.
  let arrive = () => {};
  answer = () => new Promise((done) => (arrive = done));
  render(<QrLogin id={ID} />);
  await screen.findByText('Sign in on your computer?');
  press('Cancel');
  press('Cancel');
  press('Sign in');
  expect(asked).toEqual([`GET ${ID}`, `POST ${ID}/decline`]);
  arrive();
  expect(await screen.findByText('Cancelled. Nobody was signed in.')).toBeTruthy();
});
