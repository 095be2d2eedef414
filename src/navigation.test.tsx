/*
 * Checks the navigation helpers in two ways. The path helpers get hand-made places and router
 * states; those that move run in a small router of empty pages, where the names of the screens
 * left open are compared. `Root` hands that router's container to `open`, so a test renders first,
 * then moves with `go`, then reads. The session and night stores are shared by the whole file.
 */
import { act } from '@testing-library/react-native';
import { router, Stack, useNavigationContainerRef } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { useSession } from '@/core/session';
import { useNight } from '@/ui/flight/flight';
import {
  arriveInVoice,
  leaveCall,
  openCall,
  openNewGroup,
  openPlace,
  placePaths,
  screensAbove,
} from './navigation';

test('a nebula is reached through the screens above it, in a wide window beside them', () => {
  const place = { constellationId: 'a', nebulaId: 'n' };
  expect(placePaths(place, false)).toEqual([
    '/constellations',
    '/constellations/a',
    '/constellations/a/nebula/n',
  ]);
  expect(placePaths({ ...place, nebulaId: null }, false)).toHaveLength(2);
  const params = { cid: 'a', nebula: 'n' };
  expect(placePaths(place, true)).toEqual([{ pathname: '/constellations/[cid]', params }]);
});

test.each([
  ['/constellations/a/nebula/n', 0],
  ['/constellations/a', 1],
  ['/constellations/b', 2],
  ['/constellations', 3],
  ['/constellations/you', -1],
])('%s is open beneath %i others', (path, above) => {
  // Oldest first, so the count runs from the end: the nebula 0, `a` 1, `b` 2, and `index`, whose
  // address is plain /constellations, 3. Nothing matches /constellations/you, hence -1.
  const night = [
    { name: 'index' },
    { name: '[cid]/index', params: { cid: 'b' } },
    { name: '[cid]/index', params: { cid: 'a' } },
    { name: '[cid]/nebula/[nid]', params: { cid: 'a', nid: 'n' } },
  ];
  // Without an `index`, the last route counts as the one in front, so the search goes down into
  // `constellations`. `__root` and `(main)` add nothing to an address.
  const main = { routes: [{ name: '(tabs)' }, { name: 'constellations', state: { routes: night } }] };
  expect(
    screensAbove(path, {
      routes: [{ name: '__root', state: { routes: [{ name: '(main)', state: main }] } }],
    }),
  ).toBe(above);
});

const Page = () => null;
const Plain = () => <Stack />;

type Screens = { routes: { name: string; params?: { cid?: string; id?: string }; state?: Screens }[] };
let container: ReturnType<typeof useNavigationContainerRef>;

function Root() {
  container = useNavigationContainerRef();
  return <Stack />;
}

/**
 * A navigator gives way to the screens in it, and a screen with params shows as its cid or id:
 * /chat/two becomes 'two'.
 */
const namesIn = ({ routes }: Screens): string[] =>
  routes.flatMap(({ name, params, state }) => (state ? namesIn(state) : (params?.cid ?? params?.id ?? name)));
const open = () => namesIn(container.getRootState() as Screens);
/** The router opens a screen only once all is done that belongs to the touch. */
const go = (way: () => void) =>
  act(() => {
    way();
    jest.runAllTicks();
  });

test('there is one screen for the call, also beneath a nebula that a notification opened', () => {
  renderRouter({
    _layout: Root,
    index: Page,
    call: Page,
    'constellations/_layout': Plain,
    'constellations/[cid]/index': Page,
  });
  go(openCall);
  go(() => router.push('/constellations/a'));
  expect(open()).toEqual(['index', 'call', 'a']);
  go(openCall);
  expect(open()).toEqual(['index', 'call']);
});

test.each([
  ['the chat that it is in', '/chat/two', 'two', 'two'],
  ['the group in which it goes on', '/chat/two', 'three', 'three'],
  ['another chat, from which it was opened', '/chat/other', 'three', 'other'],
  ['what was open', '/friends', 'three', 'friends'],
])('back from a call leads to %s', (_, beneath, chat, expected) => {
  renderRouter({ _layout: Root, index: Page, friends: Page, 'chat/[id]': Page, call: Page });
  go(() => router.push(beneath));
  go(() => router.push('/call'));
  // The chat takes another's place only in the second row: `three` differs from `two`, and
  // /chat/two lies exactly one screen beneath. The other rows simply go back.
  go(() => leaveCall('two', chat));
  expect(open()).toEqual(['index', expected]);
});

test("what opens from a link's screen takes its place, and nothing beneath is there twice", () => {
  renderRouter({
    _layout: Root,
    '(main)/_layout': Plain,
    '(main)/index': Page,
    '(main)/new-group': Page,
    'i/[code]': Page,
  });
  useSession.setState({ status: 'signedIn' });
  go(() => router.push('/i/maya-AbCd12'));
  go(openNewGroup);
  // Set back before the check, so that a failing one doesn't leave later tests signed in.
  useSession.setState({ status: 'signedOut' });
  expect(open()).toEqual(['index', 'new-group']);
});

test('who is among the constellations already goes on from there, also from a screen above them', () => {
  renderRouter(
    {
      _layout: Root,
      index: Page,
      'edit-profile': Page,
      'constellations/_layout': Plain,
      'constellations/index': Page,
      'constellations/[cid]/index': Page,
    },
    { initialUrl: '/constellations' },
  );
  useNight.setState({ phase: 'night' });

  // No nebula page is registered here: the window counts as wide, so `n` is just a param of the
  // home of `a`.
  go(() => openPlace({ constellationId: 'a', nebulaId: 'n' }));
  expect(open()).toEqual(['index', 'a']);

  go(() => router.push('/edit-profile'));
  // /constellations is found one screen beneath edit-profile, so that one is dismissed first, and
  // `b` then opens above `a`.
  go(() => openPlace({ constellationId: 'b', nebulaId: null }));
  expect(open()).toEqual(['index', 'a', 'b']);

  go(() => openPlace());
  expect(open()).toEqual(['index']);
});

test('from a call into which one came by the page of its nebula, one goes back to what lies beneath that', () => {
  renderRouter(
    {
      _layout: Root,
      'constellations/_layout': Plain,
      'constellations/[cid]/index': Page,
      'constellations/[cid]/nebula/[nid]': Page,
      'constellations/voice': Page,
    },
    { initialUrl: '/constellations/a' },
  );
  useNight.setState({ phase: 'night' });
  const arrive = () => arriveInVoice({ constellationId: 'a', nebulaId: 'n' });
  go(() => router.push('/constellations/a/nebula/n'));
  go(arrive);
  expect(open()).toEqual(['a', 'voice']);

  // A second one would play a shared video twice.
  go(() => router.push('/constellations/a/nebula/n'));
  // The voice screen now lies one beneath, so the nebula's page is dismissed. Replacing it, as the
  // first time, would leave ['a', 'voice', 'voice'].
  go(arrive);
  expect(open()).toEqual(['a', 'voice']);
});
