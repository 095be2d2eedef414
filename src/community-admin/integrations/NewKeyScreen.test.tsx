/*
 * Fills in the form for a new key and sends it twice against a fake `fetch`: the first try is
 * refused, the second brings a secret. Both requests must carry the same fields, which proves that
 * the refusal cleared nothing.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { putDetail } from '@/core/stores/constellationDetails';
import { DialogHost } from '@/ui/DialogHost';
import { LayerRoot } from '@/ui/layers';
import { person } from '../../../test/records';
import { NewKeyScreen } from './NewKeyScreen';

const role = (id: string, about: object) => ({ id, name: id, kind: 'custom', selfAssign: false, ...about });

const garden = {
  id: 'garden',
  name: 'Garden',
  members: [],
  nebulas: [
    { id: 'n1', name: 'beds', kind: 'text' },
    { id: 'n2', name: 'shed', kind: 'voice' },
  ],
  roles: [
    role('Admin', { kind: 'admin', position: 5 }),
    role('Crew', { position: 3 }),
    role('Owls', { position: 2, selfAssign: true }),
  ],
  me: { owner: false, rank: 5, permissions: ['manageConstellation'] },
} as unknown as ConstellationDetail;

test('a refused key keeps the whole form, and a new one is shown once', async () => {
  // Used up in order, one for each POST.
  const answers = [
    { status: 403, body: { error: 'forbidden', message: "That password isn't right." } },
    { status: 200, body: { secret: 'qvl_abc' } },
  ];
  const sent: unknown[] = [];
  // `makeKey` loads the list of keys before it posts, so that request needs a real answer. Other
  // requests that aren't a POST stay pending for good and can't disturb the form.
  globalThis.fetch = async (url, { method, body } = {}) => {
    if (String(url).endsWith('/integrations')) return new Response('{"keys":[]}');
    if (method !== 'POST') return new Promise(() => {});
    sent.push(JSON.parse(String(body)));
    const answer = answers.shift();
    return new Response(JSON.stringify(answer?.body), { status: answer?.status });
  };
  useSession.setState({ status: 'signedIn', token: 't', user: { ...person('me', 'Me'), restricted: false } });
  putDetail(garden);
  render(
    <LayerRoot>
      <NewKeyScreen cid="garden" />
      <DialogHost />
    </LayerRoot>,
  );
  const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
  const make = () => screen.getByRole('button', { name: 'Make key' });

  type('Your Quivel password, to confirm', ' pass ');
  // A name of spaces only counts as empty, so the button stays disabled although the password is
  // there.
  type('Bot name (shows in chats)', '  ');
  expect(make()).toBeDisabled();
  type('Bot name (shows in chats)', ' Gnome ');
  // Mixes the separators on purpose. The space in front and the comma at the end would give empty
  // addresses if these weren't filtered out.
  type('Only from these addresses (optional)', ' 203.0.113.24, 203.0.113.25\n203.0.113.26,');
  const post = screen.getByRole('checkbox', { name: /^Post in nebulas/ });
  fireEvent.press(post);
  fireEvent.press(screen.getByText('#beds'));
  // A voice nebula isn't offered.
  expect(screen.queryByText('#shed')).toBeNull();
  // Unticking hides the chips but keeps what was picked: `n1` is still expected in `postNebulaIds`
  // below, without the scope for it.
  fireEvent.press(post);
  expect(screen.queryByText('#beds')).toBeNull();

  fireEvent.press(make());
  // The button is enabled again only when the refusal has arrived and name and password are still
  // filled in.
  await waitFor(() => expect(make()).toBeEnabled());
  fireEvent.press(make());
  await waitFor(() => expect(screen.getByText('qvl_abc')).toBeTruthy());
  // The secret hasn't been copied, so closing asks first, and Cancel must leave it on show.
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  fireEvent.press(screen.getByRole('button', { name: 'Cancel' }));
  expect(screen.getByText('qvl_abc')).toBeTruthy();
  const form = {
    name: ' Gnome ',
    roleId: null,
    scopes: ['members:read'],
    postNebulaIds: ['n1'],
    readNebulaIds: [],
    allowedIps: ['203.0.113.24', '203.0.113.25', '203.0.113.26'],
    lifetime: 'never',
    password: ' pass ',
  };
  expect(sent).toEqual([form, form]);
});
