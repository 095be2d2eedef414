/*
 * Lets two users answer each other in trails and signals, over live and lost connections, and
 * follows one of them in a wide window. `meet` seeds a constellation and hands back its address, a
 * way to find its nebulas by kind, and `ask` for posting as the owner without a browser. What is
 * posted first leads to the next step: a message gives the parent id, the parent gives the thread,
 * and the thread's id with the nebula's makes the address to open. Each test uses names of its
 * own, as the service is shared within a worker.
 */
import type { APIRequestContext, Page } from '@playwright/test';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { button, type Control, expect, message, test } from './test';

/** A constellation of two, with the owner's calls. */
async function meet(control: Control, request: APIRequestContext, owner: string, member: string) {
  const { constellations } = await control<{ constellations: [string] }>('seed', {
    people: [{ username: owner }, { username: member }],
    constellations: [{ name: 'Tool Shed', owner, members: { [member]: [] }, forum: true }],
  });
  const at = `/constellations/${constellations[0]}`;
  const { token } = await control<{ token: string }>('session', { username: owner });
  // These requests don't come from a signed-in page, so they carry the owner's token themselves.
  const headers = { Authorization: `Bearer ${token}` };
  const { constellation } = (await (await request.get(at, { headers })).json()) as {
    constellation: ConstellationDetail;
  };
  // Throws when the kind is missing, so that a test stops here and not at some later id.
  const nebula = (kind: string) => {
    const found = constellation.nebulas.find((one) => one.kind === kind);
    if (!found) throw new Error(`No ${kind} nebula.`);
    return found;
  };
  // An answer is read for one of the two: `message` after posting to a chat, `thread` after
  // starting a trail.
  const ask = async (path: string, data: object) =>
    (await request.post(path, { headers, data })).json() as Promise<
      Record<'message' | 'thread', { id: string }>
    >;
  return { at, nebula, ask };
}

/**
 * The shared `field` looks for a name that begins with 'Message' and wouldn't find this one.
 */
const field = (page: Page) => page.getByRole('textbox', { name: /^Reply / });

async function reply(page: Page, text: string) {
  await field(page).fill(text);
  await button(page, 'Send').click();
}

test('a trail is answered from two sides, and a lost connection leaves neither a hole nor a double', async ({
  as,
  control,
  request,
}) => {
  const { at, nebula, ask } = await meet(control, request, 'ulla', 'vico');
  const { id: nid, conversationId } = nebula('text');
  const { message: parent } = await ask(`/conversations/${conversationId}/messages`, {
    body: 'Who has a saw',
  });
  const { thread } = await ask(`${at}/nebulas/${nid}/threads`, { parentMessageId: parent.id });
  const path = `${at}/thread/${thread.id}?nid=${nid}`;
  const [ulla, vico] = await Promise.all([as('ulla', { path }), as('vico', { path })]);
  // Ulla's page has loaded before Vico writes, so his reply reaches her over the connection and
  // not with the first load.
  await expect(ulla.getByText('NO REPLIES YET')).toBeVisible();
  await reply(vico, 'I do');
  await expect(message(ulla, 'I do')).toBeVisible();
  await reply(ulla, 'Tell me it is sharp');
  await expect(message(vico, 'Tell me it is sharp')).toBeVisible();

  // Offline first: after the cut alone, the app could be connected again before the network is
  // gone.
  await ulla.context().setOffline(true);
  await control('cut', { username: 'ulla' });
  await expect(ulla.getByLabel('Reconnecting to Quivel').last()).toBeVisible();
  await reply(vico, 'Very');
  await expect(vico.getByText('3 REPLIES', { exact: true })).toBeVisible();
  const also = ulla.getByRole('checkbox', { name: /^Also send to #/ });
  await also.click();
  await reply(ulla, 'Then I will come by');
  // Refused, it is in the field again.
  await expect(message(ulla, 'Then I will come by')).toBeHidden();
  await expect(field(ulla)).toHaveValue('Then I will come by');
  await expect(also).toBeChecked();
  await ulla.context().setOffline(false);
  // The missed reply must come by itself after reconnecting, which can take longer than the usual
  // wait.
  await expect(message(ulla, 'Very')).toBeVisible({ timeout: 20_000 });
  await button(ulla, 'Send').click();
  // What is written next is for the trail alone.
  await expect(also).not.toBeChecked();
  // Four texts, once each: a gap would count 0, and the refused reply, sent a second time, would
  // count 2 if both tries had been kept.
  for (const page of [ulla, vico]) {
    await expect(page.getByText('4 REPLIES', { exact: true })).toBeVisible();
    const texts = ['I do', 'Tell me it is sharp', 'Very', 'Then I will come by'];
    for (const text of texts) await expect(message(page, text)).toHaveCount(1);
  }

  // Opened by its address, it still leads back to the nebula's chat, where nothing of it shows.
  await button(vico, 'Back').click();
  await expect(message(vico, 'Who has a saw')).toBeVisible();
  await expect(message(vico, 'Very')).toBeHidden();
});

test('a signal is posted, found by another, and answered', async ({ as, calls, control, request }) => {
  const { at, nebula } = await meet(control, request, 'wilma', 'xaver');
  const path = `${at}/nebula/${nebula('forum').id}`;
  const [wilma, xaver] = await Promise.all([as('wilma', { path }), as('xaver', { path })]);
  await expect(xaver.getByText('No signals yet. Ask a question or share a guide.')).toBeVisible();
  await button(wilma, 'New signal').click();
  await expect(wilma.getByRole('textbox', { name: 'Title' })).toBeFocused();
  await wilma.keyboard.type('Which glue for oak?');
  await button(wilma, 'tools').click();
  const words = wilma.getByRole('textbox', { name: 'Message' });
  await words.fill('It has to bear a cello.');
  // The stars stand for the ids. The held answer keeps the form sending for long enough to look at
  // it.
  await control('answer', { method: 'POST', path: '/constellations/*/nebulas/*/threads', hold: 'start' });
  await button(wilma, 'Send signal').click();
  // What was typed on would be sent in part, and the rest lost.
  await expect(words).not.toBeEditable();
  await control('release', { hold: 'start' });
  await expect(message(wilma, 'It has to bear a cello.')).toBeVisible();

  // Matches only while the card's name ends in '· new', and is looked up afresh at each use.
  const card = button(xaver, /Which glue for oak\?.*· new$/);
  await expect(card).toBeVisible();
  const search = xaver.getByRole('textbox', { name: 'Search signals' });
  await search.fill('violin');
  await expect(xaver.getByText('No signals match.')).toBeVisible();
  // Found by its message: the title has no 'cello'.
  await search.fill('cello');
  await card.click();
  await expect(xaver.getByRole('heading', { name: 'Which glue for oak?' })).toBeVisible();
  await reply(xaver, 'Hide glue, and patience');

  await message(wilma, 'Hide glue, and patience').click({ button: 'right' });
  await button(wilma, 'Mark as the answer').click();
  await button(wilma, '· ✓ Mark solved').click();
  await expect(wilma.getByText('✓ THE ANSWER')).toBeVisible();

  // However much happens at once, the list is asked for once more after it.
  await button(xaver, '‹ questions').click();
  // Gone is only the mark for new; the last line of this test finds the card again as solved.
  await expect(card).toBeHidden();
  // Slow enough for the twenty events to fall into the first call. That call and a single one
  // after it make 2, not 20.
  await control('answer', { method: 'GET', path: '/constellations/*/nebulas/*/threads', delayMs: 1000 });
  const lists = await calls(/\/nebulas\/.*\/threads$/);
  // Split at its slashes, `at` gives '', 'constellations' and the id, so the id is at index 2.
  const payload = {
    constellationId: at.split('/')[2],
    thread: { id: 't', nebulaId: nebula('forum').id, title: '' },
  };
  for (let i = 0; i < 20; i++) await control('emit', { to: ['xaver'], event: 'thread:updated', payload });
  await expect.poll(async () => (await lists()).length).toBe(2);
  await expect(button(xaver, /solved.*Which glue for oak\?/)).toBeVisible();
});

test('in a wide window the other nebulas stay in sight beside a trail, and lead on from it', async ({
  as,
  control,
  request,
}) => {
  const { at, nebula, ask } = await meet(control, request, 'yrsa', 'zeno');
  const { id: nid, conversationId } = nebula('text');
  const { message: parent } = await ask(`/conversations/${conversationId}/messages`, { body: 'A saw' });
  const { thread } = await ask(`${at}/nebulas/${nid}/threads`, { parentMessageId: parent.id });
  const page = await as('yrsa', { path: `${at}/thread/${thread.id}?nid=${nid}`, wide: true });
  await expect(page.getByText('NO REPLIES YET')).toBeVisible();
  await button(page, nebula('forum').name).click();
  await expect(page.getByRole('textbox', { name: 'Search signals' })).toBeVisible();
  // Here the nebula stands in the query of the constellation's address, not in a path of its own
  // as in the test before.
  await expect(page).toHaveURL(new RegExp(`${at}\\?nebula=${nebula('forum').id}`));
});
