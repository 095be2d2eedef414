/*
 * Checks who may manage API keys, tools and live alerts, and what becomes of them over their life.
 * The first two tests use the people of `garden`, and the last one starts the service plainly and
 * works in a constellation that is already there. Changes are made over HTTP and then read back
 * through the lists, so a wrong status and a wrong stored result both show.
 */
import type { ApiKey, ConstellationCard, LiveAlerts } from '@/core/constellationRecords';
import { API_KEY_PATTERN, API_KEYS_PER_CONSTELLATION_MAX } from '@/rules/integrations';
import { garden, WHO } from '../../test/garden';
import { signIn, start } from '../../test/visitors';

const PASSWORD = 'starlight1';
/**
 * The spaces and the scope 'everything' are there on purpose: the stored key is expected to be
 * named 'Whitelist' and to hold only the scope 'link'.
 */
const KEY = { name: ' Whitelist ', scopes: ['link', 'everything'], lifetime: 'never', password: PASSWORD };

test('only those who may edit the constellation see and change what runs in it', async () => {
  const { home, people } = await garden();
  // Several paths point at 'none', which doesn't exist. Those with the right to ask then get
  // something other than a 403, which is enough here, and nothing has to be set up.
  const calls: [method: string, path: string, body?: object][] = [
    ['GET', '/integrations'],
    ['POST', '/integrations/keys', KEY],
    ['POST', '/integrations/keys/none/reset', { password: PASSWORD }],
    ['DELETE', '/integrations/keys/none'],
    ['GET', '/tools'],
    ['PUT', '/tools/giveaways', { enabled: true }],
    ['GET', '/live-alerts'],
    ['DELETE', '/live-alerts/none'],
  ];
  for (const [method, path, body] of calls) {
    const refused = [];
    for (const name of [...WHO, 'ezra'] as const) {
      const { status } = await people[name].ask(method, home + path, body);
      // For a member, 404 only means that 'none' wasn't found. Ezra is held to either answer, as a
      // constellation may also be hidden from an outsider.
      if (status === 403 || (name === 'ezra' && status === 404)) refused.push(name);
    }
    // Method and path are in both lists so that a failure names the call it came from.
    expect([method, path, ...refused]).toEqual([method, path, 'theo', 'maya', 'ezra']);
  }
});

test('a key brings a bot in, with no role that its maker couldn’t give, and takes it along', async () => {
  const { home, people, detail } = await garden();
  const { greta, milo } = people;
  // Starts from a form that works, so each caller states only what differs.
  const make = (form: object, who = greta) =>
    who.ask('POST', `${home}/integrations/keys`, { ...KEY, ...form });
  const keys = async (): Promise<ApiKey[]> => (await greta.ask('GET', `${home}/integrations`)).json.keys;
  const { roles, nebulas } = await detail(greta);
  const roleId = (name: string) => roles.find((role) => role.name === name)?.id;
  const voice = nebulas.find(({ kind }) => kind === 'voice')?.id;

  // Each row spoils one field, so the status can be put down to that field.
  const refusals = [
    [{ password: 'wrong' }, 403],
    [{ name: '  ' }, 400],
    [{ lifetime: 'ages' }, 400],
    [{ postNebulaIds: [voice] }, 404],
    [{ roleId: roleId('Owner') }, 400],
    [{ allowedIps: Array(11).fill('203.0.113.24') }, 400],
  ] as const;
  for (const [form, status] of refusals) expect([form, (await make(form)).status]).toEqual([form, status]);
  // Milo may make keys, as the Moderator one below shows, but not hand out Admin.
  expect((await make({ roleId: roleId('Admin') }, milo)).status).toBe(403);
  // No refused attempt may leave a key behind; the single key read further down depends on it too.
  expect(await keys()).toEqual([]);

  const { secret } = (await make({ roleId: roleId('Moderator') }, milo)).json;
  expect(secret).toMatch(API_KEY_PATTERN);
  const [key] = await keys();
  // An exact match, so a list that also gave away the secret would fail. Only its first eight
  // characters are shown.
  expect(key).toEqual({
    id: expect.any(String),
    name: 'Whitelist',
    prefix: secret.slice(0, 8),
    lastUsedAt: null,
    scopes: ['link'],
  });
  const bots = async () => (await detail(greta)).members.filter(({ user }) => user.bot);
  expect(await bots()).toMatchObject([
    { user: { displayName: 'Whitelist' }, roleIds: [roleId('Moderator')] },
  ]);

  const reset = (password: string) =>
    greta.ask('POST', `${home}/integrations/keys/${key?.id}/reset`, { password });
  expect((await reset('wrong')).status).toBe(403);
  const renewed = (await reset(PASSWORD)).json.secret;
  // A reset swaps the secret under the same key, and the listed prefix has to follow the new one.
  expect([renewed !== secret, (await keys())[0]?.prefix]).toEqual([true, renewed.slice(0, 8)]);

  await greta.ask('DELETE', `${home}/integrations/keys/${key?.id}`);
  expect([await keys(), await bots()]).toEqual([[], []]);
  // The earlier key was just deleted, so the loop fills the constellation exactly to its limit and
  // the next key is one too many.
  for (let at = 0; at < API_KEYS_PER_CONSTELLATION_MAX; at++) await make({});
  expect((await make({})).status).toBe(409);
});

test('a tool that was never set up can’t be turned on, and a channel is followed until somebody stops it', async () => {
  await start();
  const maya = await signIn('maya');
  const { constellations } = (await maya.ask('GET', '/constellations')).json;
  const { id } = constellations.find(({ name }: ConstellationCard) => name === 'Lantern Street');
  const turn = async (tool: string) =>
    (await maya.ask('PUT', `/constellations/${id}/tools/${tool}`, { enabled: true })).status;
  // The calls run one after another. 409 is for a tool that exists but was never set up, 404 for
  // one that isn't known at all.
  expect([await turn('tickets'), await turn('logging'), await turn('giveaways'), await turn('oven')]).toEqual(
    [409, 204, 204, 404],
  );
  const { tools } = (await maya.ask('GET', `/constellations/${id}/tools`)).json;
  expect(tools).toMatchObject({ logging: { enabled: true }, giveaways: { enabled: true, settings: {} } });

  const follows = async (): Promise<LiveAlerts> =>
    (await maya.ask('GET', `/constellations/${id}/live-alerts`)).json;
  const [first, second] = (await follows()).alerts;
  await maya.ask('DELETE', `/constellations/${id}/live-alerts/${first?.id}`);
  // Comparing with the second alert alone also shows that there were just two to begin with.
  expect((await follows()).alerts).toEqual([second]);
});
