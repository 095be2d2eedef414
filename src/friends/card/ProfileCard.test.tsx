/*
 * Renders the profile card, a constellation tile and a game row against a fake server, and finds
 * things by the roles and labels that a screen reader gets. Before each test, fetch is replaced by
 * a lookup in a table of answers and somebody is signed in. The card's test then fills the lists
 * of friends, from which the card works out its buttons, and waits for what is loaded. The stores
 * are modules shared by these tests, so what one test sets is still there in the next.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useSession } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { useStore } from '@/core/stores/store';
import { GameRow } from '../games/GameRow';
import { ConstellationTile } from '../profile/ConstellationTile';
import { ProfileCard } from './ProfileCard';

// No navigator is mounted here, yet useLeave calls useNavigation while the card renders. A screen
// that says it is focused is all that hook needs.
jest.mock('expo-router', () => ({
  ...jest.requireActual('expo-router'),
  useNavigation: () => ({ isFocused: () => true }),
}));

// A plain string in place of the component renders as an element of that name, so no gesture code
// runs.
jest.mock('react-native-gesture-handler/ReanimatedSwipeable', () => 'Swipeable');

const kofi = { id: 'kofi', username: 'kofi', displayName: 'Kofi Mensah', avatarVersion: null };
/**
 * 7200 seconds are 2 hours: the card says "2 hours" and the row "2 h".
 */
const played = { seconds: 7200, favorite: true, hidden: false, lastPlayedAt: null, steam: false };
/** The server may leave out what there is none of. */
const profile = {
  ...kofi,
  pronouns: null,
  bio: null,
  header: null,
  counts: { mutualFriends: 1, mutualConstellations: 0 },
  board: [{ kind: 'note', text: 'Ask me about whales.' }, { kind: 'new in 2031' }],
  activityShown: false,
  gamesShown: true,
  joinedAt: null,
  presence: null,
};
const harbour = {
  id: 'harbour',
  name: 'Harbour',
  color: 'ember',
  iconVersion: null,
  memberCount: 2,
  visibility: 'public',
  joined: false,
} as const;
/**
 * The first pattern that matches answers, so the one that matches everything has to stay last. It
 * gives an empty object to requests that no test cares about.
 */
const answers: [RegExp, unknown][] = [
  [/\/users\/kofi\/profile$/, profile],
  [/\/games\/user\/kofi$/, { shared: true, games: [{ key: 'a', name: 'Paper / Lanterns 🏮', ...played }] }],
  [/\/constellations\/harbour(\/join)?$/, { constellation: { ...harbour, nebulas: [], members: [] } }],
  [/./, {}],
];

beforeEach(() => {
  globalThis.fetch = async (address) => {
    const answer = answers.find(([path]) => path.test(String(address)))?.[1];
    return new Response(JSON.stringify(answer), { status: 200 });
  };
  const user = { id: 'm', username: 'maya', displayName: 'Maya', avatarVersion: null, restricted: false };
  useSession.setState({ status: 'signedIn', token: 't', user });
});

/**
 * Not for a blocked person, whose row in the table below names its buttons itself.
 */
const always = ['Give them a nickname', 'Block', 'Report @kofi'];

test.each([
  ['friends', ['Message', 'Voice', 'Video', 'My games, 1 game, 2 hours', 'Remove friend', ...always]],
  ['incoming', ['Accept', 'Decline', ...always]],
  ['outgoing', ['Cancel request', ...always]],
  ['blocked', ['Unblock Kofi', 'Report @kofi']],
  ['strangers', ['Add friend', ...always]],
])('what can be done with %s', async (list, offered) => {
  const nobody = { friends: [], incoming: [], outgoing: [], blocked: [] };
  // "strangers" is no key of nobody, so all four lists stay empty. With synced.friends true that
  // means a stranger; without it the relationship would be null, and no request buttons or footer
  // would appear.
  useStore.setState(({ synced }) => ({
    synced: { ...synced, friends: true },
    friends: { ...nobody, ...(list in nobody && { [list]: [kofi] }) },
  }));
  render(<ProfileCard userId="kofi" />);
  expect(await screen.findByText('Ask me about whales.')).toBeTruthy();
  expect(screen.getByText('@kofi · 1 mutual friend')).toBeTruthy();
  // The games come in an answer of their own, so their button may appear later than the board.
  // Counting before that would come out one short.
  if (list === 'friends') await screen.findByText('My games');
  for (const name of offered) expect(screen.getByRole('button', { name })).toBeTruthy();
  // The loop finds what should be there, and the count rules out the rest: for "outgoing", 1 + 3 =
  // 4 buttons and not one more.
  expect(screen.getAllByRole('button')).toHaveLength(offered.length);
});

test('whoever joins from a board finds the constellation among their own', async () => {
  render(<ConstellationTile c={harbour} />);
  fireEvent.press(screen.getByRole('button', { name: 'Join Harbour' }));
  expect(await screen.findByRole('button', { name: 'Open Harbour' })).toBeTruthy();
  // The button's new name shows that the tile knows; this shows that the store has it too, under
  // the constellation's id.
  expect(useCx.getState().details.harbour?.name).toBe('Harbour');
});

test('a screen reader stars, hides and removes a game without dragging it', () => {
  const acts = { star: jest.fn(), hide: jest.fn(), remove: jest.fn() };
  const g = { key: 'a', name: 'Paper Lanterns', ...played };
  render(<GameRow g={g} playing={null} onStar={acts.star} onHide={acts.hide} onRemove={acts.remove} />);
  const row = screen.getByLabelText('Paper Lanterns, starred, 2 h');
  // The names come from the row itself: one without a mock in acts would be undefined here and
  // fail the test.
  for (const { name } of row.props.accessibilityActions) {
    fireEvent(row, 'accessibilityAction', { nativeEvent: { actionName: name } });
    expect(acts[name as keyof typeof acts]).toHaveBeenCalledTimes(1);
  }
});
