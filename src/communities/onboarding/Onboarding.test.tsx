import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useCall } from '@/calls/engine/useCall';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { putDetail } from '@/core/stores/constellationDetails';
import { useCx } from '@/core/stores/constellations';
import { leftConstellation } from '@/core/stores/leaving';
import { LayerRoot } from '@/ui/layers';
import { backFromLayers, closeDialogs } from '@/ui/layers/layers';
import { person } from '../../../test/records';
import { Welcome } from '../welcome/Welcome';
import { Onboarding } from './Onboarding';

const answer = (id: string, ...roleIds: string[]) => ({ id, label: id, roleIds });

const garden = (about: object = {}) =>
  ({
    ...{ id: 'garden', name: 'Garden', accent: 'mint', members: [], browse: [], unlocks: {} },
    roles: [{ id: 'digger', name: 'Digger' }],
    nebulas: [{ id: 'general', name: 'general', kind: 'text' }],
    ...{ welcomedAt: '2030-05-01T12:00:00Z', welcome: { screen: true } },
    me: { owner: false, onboarding: { answers: {}, onboardedAt: null } },
    onboarding: {
      enabled: true,
      questions: [
        { id: 'tool', title: 'Which tool?', required: true, answers: [answer('Spade', 'digger', 'gone')] },
        { id: 'time', title: 'When?', multi: true, answers: [answer('Dawn'), answer('Dusk')] },
      ],
    },
    ...about,
  }) as unknown as ConstellationDetail;

const hold = (about?: object) => act(() => putDetail(garden(about)));

const signIn = (id: string) =>
  act(() =>
    useSession.setState({ status: 'signedIn', token: id, user: { ...person(id, id), restricted: false } }),
  );

const open = () =>
  render(
    <LayerRoot>
      <Onboarding cid="garden" />
    </LayerRoot>,
  );

const button = (name: string) => screen.getByRole('button', { name });
const press = (name: string) => fireEvent.press(button(name));
/** Only a number: a failed try would write out the whole tree, which takes seconds. */
const isGone = (text: string) => waitFor(() => expect(screen.queryAllByText(text).length).toBe(0));
/** What has just come into place hears no tap yet. */
const settle = () => act(() => new Promise((done) => setTimeout(done, 400)));
const back = () => act(() => void backFromLayers());

test('who was welcomed answers one question after the other, and sees what that opens', async () => {
  const sent: unknown[] = [];
  let reply = (_body: object, _status?: number) => {};
  globalThis.fetch = (_, { method, body } = {}) =>
    new Promise((resolve) => {
      if (method !== 'POST') return;
      sent.push(JSON.parse(String(body)));
      reply = (json, status = 200) => resolve(new Response(JSON.stringify(json), { status }));
    });
  signIn('fern');
  hold({ welcomedAt: null });
  open();
  expect(screen.queryByText('Which tool?')).toBeNull();
  hold();
  expect(await screen.findByText('QUESTION 1 OF 2')).toBeTruthy();
  expect(screen.getByText('Pick one. You can change this later.')).toBeTruthy();
  expect(button('Next')).toBeDisabled();
  const spade = () => screen.getByRole('radio', { name: 'Spade' });
  fireEvent.press(spade());
  fireEvent.press(spade());
  expect(spade()).toBeChecked();
  await settle();
  press('Next');
  press('Finish');
  for (const name of ['Dusk', 'Dawn', 'Dusk']) fireEvent.press(screen.getByRole('checkbox', { name }));
  back();
  expect(spade()).toBeChecked();
  await settle();
  press('Next');
  await settle();
  press('Finish');
  press('One moment…');
  await waitFor(() => expect(sent).toHaveLength(1));
  await act(async () => reply({ message: 'Not now.' }, 500));
  await waitFor(() => expect(useCx.getState().toast).toBe('Not now.'));
  press('Finish');
  await waitFor(() => expect(sent).toHaveLength(2));
  expect(sent[1]).toEqual({ answers: { tool: ['Spade'], time: ['Dawn'] }, done: true });
  expect(sent[1]).toEqual(sent[0]);
  const names = Array.from({ length: 15 }, (_, at) => ({ id: `${at}`, name: `bed-${at}`, kind: 'text' }));
  const me = { owner: false, onboarding: { answers: {}, onboardedAt: '2030-05-02T12:00:00Z' } };
  const constellation = garden({
    nebulas: [...names, { id: 'voice', name: 'Shed', kind: 'voice' }],
    browse: [{ id: 'slugs', name: 'slugs' }],
    unlocks: { digger: ['#bed-3', 'Shed'], waterer: ['#pond'] },
    me,
  });
  hold({ me });
  await settle();
  expect(button('One moment…')).toBeDisabled();
  await act(async () => reply({ constellation }));
  expect(await screen.findByText('ALL SET')).toBeTruthy();
  expect(screen.getByText('Digger')).toBeTruthy();
  expect(screen.getAllByText(/^✦ bed-/)).toHaveLength(12);
  expect(screen.getByText('15 nebulas · 2 more you can open any time')).toBeTruthy();

  // Renamed while I read: the older answer doesn't undo that.
  hold({ name: 'Orchard', me });
  await settle();
  press('Open Orchard');
  expect(useCx.getState().details.garden?.name).toBe('Orchard');
  await isGone('ALL SET');
});

test('questions leave a call in reach, wait for the next start once I put them off, and somebody else is still asked', async () => {
  globalThis.fetch = () => new Promise(() => {});
  signIn('moss');
  hold();
  open();
  await screen.findByText('Which tool?');
  act(() => useCall.setState({ chatId: 'moss and reed' }));
  expect(button('Hang up')).toBeTruthy();
  act(() => useCall.setState({ chatId: null }));
  back();
  await isGone('Which tool?');
  signIn('reed');
  expect(await screen.findByText('Which tool?')).toBeTruthy();
  signIn('moss');
  await isGone('Which tool?');
});

test.each([
  ['greets me', Welcome, 'Welcome to Garden, Fern!', { welcomedAt: null }],
  ['asks me', Onboarding, 'Which tool?', {}],
])(
  'what %s outlasts a call that I answer, and is there again when I come back after leaving',
  async (_, Sheet, text, about) => {
    globalThis.fetch = () => new Promise(() => {});
    signIn('fern');
    const enter = () => hold({ ...about, members: [{ user: person('fern', 'Fern'), roleIds: [] }] });
    enter();
    render(
      <LayerRoot>
        <Sheet cid="garden" />
      </LayerRoot>,
    );
    await screen.findByText(text);
    act(closeDialogs);
    await settle();
    expect(screen.getByText(text)).toBeTruthy();
    back();
    await isGone(text);
    act(() => leftConstellation('garden'));
    enter();
    expect(await screen.findByText(text)).toBeTruthy();
  },
);
