/*
 * Drives LinkCode through a fake fetch whose requests stay open until the test answers them. Each
 * request is kept in `calls` with its path, its code and a function that settles it, so answers
 * can come late. The test uses this to check that only the answer to the newest code counts, then
 * follows a refused link through to its message.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useSession } from '@/core/session';
import { LinkCode } from './LinkCode';

type Call = { path: string; code: string; answer: (json: object, status?: number) => Promise<void> };

let calls: Call[];

beforeEach(() => {
  useSession.setState({ status: 'signedIn', token: 't' });
  calls = [];
  globalThis.fetch = (url, init) =>
    new Promise((resolve) => {
      calls.push({
        path: String(url).replace(/.*\/account/, ''),
        code: JSON.parse(String(init?.body ?? '{}')).code,
        // Settling inside act lets the state changes that follow the answer be drawn before the
        // next expectation.
        answer: (json, status = 200) =>
          act(async () => resolve(new Response(JSON.stringify(json), { status }))),
      });
    });
});

const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Code'), text);
const previewOf = (playerName: string) => ({
  preview: {
    game: 'redm',
    serverName: 'Prairie',
    playerName,
    constellationName: 'Street',
    replaces: null,
    member: true,
  },
});

test('what is linked is what was shown, and an answer to a code that was typed over shows nothing', async () => {
  render(<LinkCode />);
  type('111-111');
  type('11111');
  await calls[0]?.answer(previewOf('Somebody else'));
  expect(screen.queryByText('Link to Prairie?')).toBeNull();

  // Without the space and the x this is 2222223, and the cut to six digits leaves 222222.
  type('222 2x223');
  type('333333');
  expect(calls.map(({ code }) => code)).toEqual(['111111', '222222', '333333']);
  await calls[1]?.answer({ message: 'Too late.' }, 400);
  expect(screen.queryByText('Too late.')).toBeNull();
  await calls[2]?.answer(previewOf('Gull'));
  expect(screen.getByText(/^Gull/)).toBeOnTheScreen();

  const link = screen.getByRole('button', { name: 'Link' });
  fireEvent.press(link);
  // The second press comes before any answer and must not send the code again.
  fireEvent.press(link);
  expect(calls.slice(3).map(({ path, code }) => [path, code])).toEqual([['/game-links', '333333']]);
  await calls[3]?.answer({ message: 'Used up.' }, 400);
  // An empty list of links means the refusal can't be a lost success, so its message is shown.
  await calls[4]?.answer({ servers: [] });
  expect(screen.getByText('Used up.')).toBeOnTheScreen();
  expect(screen.getByText(/^Gull/)).toBeOnTheScreen();
});
