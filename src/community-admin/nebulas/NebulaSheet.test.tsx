/*
 * Renders the nebula sheet and checks what Save would send, or which toast stops it. `sheet`
 * builds the screen from a few changed fields, so a `rerender` with other fields plays a change
 * that somebody else made while the sheet was open. The replaced `fetch` keeps the request's body
 * in `sent`, which is cleared before each test.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { LayerRoot } from '@/ui/layers';
import { answerChoice, useOverlayStack } from '@/ui/overlays';
import { person } from '../../../test/records';
import { NebulaSheet } from './NebulaSheet';

const c = { id: 'garden', name: 'Garden', members: [], nebulas: [], roles: [], categories: [] };
/**
 * Null gives the sheet for a new nebula; otherwise `about` comes last in the spread and overrides
 * the defaults.
 */
const sheet = (about: Partial<Nebula> | null, categories: object[] = []) => (
  <LayerRoot>
    <NebulaSheet
      visible
      c={{ ...c, categories } as unknown as ConstellationDetail}
      nebula={
        about &&
        ({
          ...{ id: 'n', name: 'seeds', kind: 'text', topic: null, readOnly: false, categoryId: null },
          ...{ visibility: 'everyone', roleIds: [], ...about },
        } as Nebula)
      }
      onClose={() => {}}
    />
  </LayerRoot>
);

let sent: unknown;

beforeEach(() => {
  sent = undefined;
  globalThis.fetch = (_, { body } = {}) => {
    sent = JSON.parse(String(body));
    // Never settles, so no answer can close the sheet; the tests look at the body alone.
    return new Promise(() => {});
  };
  useSession.setState({ status: 'signedIn', token: 't', user: { ...person('me', 'Me'), restricted: false } });
});

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const typeName = (name: string) => fireEvent.changeText(screen.getByLabelText('Name'), name);

test('who renames a nebula opens none that was locked meanwhile', async () => {
  const { rerender } = render(sheet({}));
  typeName('Rare Seeds!!');
  // Just the name was typed, so the lock and read-only that arrive now must be sent as they are,
  // not as they were when the sheet opened.
  rerender(sheet({ visibility: 'roles', roleIds: ['crew'], readOnly: true }));
  press('Save');
  await waitFor(() =>
    expect(sent).toEqual({
      ...{ name: 'rare-seeds', topic: null, readOnly: true, categoryId: null },
      ...{ visibility: 'roles', roleIds: ['crew'] },
    }),
  );
});

test('who moves a nebula takes along the lock of its category, also one that was put there meanwhile', async () => {
  const shed = { id: 'shed', name: 'Shed', position: 0, visibility: 'everyone', roleIds: [] as string[] };
  const locked = { ...shed, visibility: 'roles', roleIds: ['crew'] };
  const { rerender } = render(sheet({ categoryId: 'shed' }, [shed]));
  const move = async (from: string, key: string) => {
    fireEvent.press(screen.getByLabelText(`Category: ${from}. Change`));
    // The overlay that asks isn't rendered here, so its entry is answered through the stack.
    const [entry] = useOverlayStack.getState().stack;
    await act(async () => answerChoice(entry as never, key));
  };
  const isOpen = () => screen.getByLabelText(/^Everyone/).props.accessibilityState.checked;
  await move('Shed', '');
  expect(isOpen()).toBe(true);
  rerender(sheet({ categoryId: 'shed' }, [locked]));
  // The nebula is out of Shed on the sheet but still stored in it, so Shed's new lock goes along
  // at once.
  expect(isOpen()).toBe(false);
  // Back where it was, nothing has changed.
  await move('none', 'shed');
  // In Shed again it shows its own gate, 'everyone', though Shed is locked.
  expect(isOpen()).toBe(true);
  await move('Shed', '');
  press('Save');
  await waitFor(() =>
    expect(sent).toMatchObject({ categoryId: null, visibility: 'roles', roleIds: ['crew'] }),
  );
});

test.each<[string, Partial<Nebula> | null, string, object | string]>([
  [
    'a forum keeps what the sheet doesn’t show',
    { kind: 'forum', topic: 'Ask here', readOnly: true },
    'Big Questions',
    { name: 'big-questions', topic: 'Ask here', readOnly: true },
  ],
  [
    'a voice nebula keeps its capitals and spaces',
    { kind: 'voice' },
    ' The  Bench ',
    { name: 'The Bench', topic: null },
  ],
  ['a new one is for text', null, 'Movie Night!!', { name: 'movie-night', kind: 'text' }],
  ['nothing is left of the name', { kind: 'forum' }, '?!', 'Use letters, numbers and dashes (up to 32).'],
  ['a voice nebula needs a name', { kind: 'voice' }, '  ', 'Give it a name (up to 32 characters).'],
])('%s', async (_, nebula, typed, outcome) => {
  render(sheet(nebula));
  typeName(typed);
  press(nebula ? 'Save' : 'Create nebula');
  if (typeof outcome === 'string') {
    // A bad name stops before the request: the toast is there as soon as the press returns, and
    // `sent` is still undefined.
    expect([useCx.getState().toast, sent]).toEqual([outcome, undefined]);
  } else await waitFor(() => expect(sent).toMatchObject(outcome));
});
