/*
 * Measures constellations at their largest: the list of members, nebulas with few and with many
 * messages, and the signals of a forum. Each measurement seeds a constellation of its own and
 * opens it as a member other than the one who writes or changes there. Nebulas and signals get
 * their messages in a second step, since the ids that these need are known only once the
 * constellation exists. Work is compared between 100 and 10,000 messages, and changes are judged
 * by the rows that they draw.
 */
import { CONSTELLATION_MEMBERS_MAX } from '@/rules/constellations';
import type { ConstellationDetail } from '../../src/core/constellationRecords';
import { countRows } from '../rowCounter';
import { type Bench, CHATS, PHONE, say } from './app';
import { longestTask, measureScroll, measureTyping, medianOf, watchWork } from './measuring';
import { timeOpening } from './opening';

/** The people of a constellation that is full. */
export async function measureMembers({ control, newPage }: Bench) {
  const seed = { name: 'Full house', owner: 'host', members: { aaron: [] } };
  // The owner and `aaron` are the two that the crowd leaves room for, so together they make
  // exactly the greatest number of members.
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['host', 'aaron'].map((username) => ({ username, simulated: 'computer' })),
    constellations: [{ ...seed, crowd: CONSTELLATION_MEMBERS_MAX - 2 }],
  });
  const page = await newPage(PHONE, 'host');
  const drawnBy = await countRows(page);
  await page.goto(`/constellations/${constellations[0]}/members`);
  // The list has to be drawn before the counting starts, or its first rows would count as changed
  // ones. Several names can begin like this, and Playwright refuses to wait for more than one
  // match, hence the first.
  await page
    .getByRole('button', { name: /^Abel / })
    .first()
    .waitFor();
  const changed = await drawnBy(async () => {
    // The new status is in place before the event goes out, so whoever hears of the change and
    // asks can't get the old one.
    await control('set', { people: { aaron: { status: { status: 'dnd', statusText: 'Busy' } } } });
    const payload = { constellationId: constellations[0] };
    await control('emit', { to: ['host'], event: 'constellation:updated', payload });
  });
  say('Rows of 250 members drawn when one says something else', `${changed.members}`, '1');
  await measureScroll(page, '[aria-label*=", Member"]', 10_000);
  await page.getByPlaceholder('Search members').click();
  await measureTyping(page, 'abel berg');
  await page.context().close();
}

/** A full constellation with one nebula of 100 messages and one of 10,000. */
export async function measureNebula(bench: Bench) {
  const { control, newPage, call } = bench;
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['speaker', 'listener'].map((username) => ({ username, simulated: 'computer' })),
    constellations: [
      {
        ...{ name: 'Open air', owner: 'speaker', members: { listener: ['Moderator'] }, nebulas: 1 },
        crowd: CONSTELLATION_MEMBERS_MAX - 2,
      },
    ],
  });
  const home = `/constellations/${constellations[0]}`;
  const { token } = await control<{ token: string }>('session', { username: 'speaker' });
  // Read as the owner, for the conversation ids of the nebulas: the messages below are seeded by
  // these.
  const { constellation } = await call<{ constellation: ConstellationDetail }>(home, undefined, token, 'GET');
  const [short, long] = constellation.nebulas.map(({ name, conversationId }) => ({ name, conversationId }));
  // Both are needed, and the comparison means nothing without them, so the run ends here.
  if (!short || !long) throw new Error('It has no nebulas.');
  await control('seed', {
    messages: [
      { chat: short.conversationId, count: CHATS.Short },
      { chat: long.conversationId, count: CHATS.Long },
    ],
  });

  const page = await newPage(PHONE, 'listener');
  const drawnBy = await countRows(page);
  const open = async ({ name }: typeof short, count: number) => {
    await page.goto(home);
    return timeOpening(page, name, count, bench);
  };
  // One after the other, since both use the same page. Each starts from a new load of the
  // constellation.
  const [few, many] = [await open(short, CHATS.Short), await open(long, CHATS.Long)];
  say('Opening a nebula of 100 held messages', `${Math.round(few.ms)} ms`);
  say('Opening a nebula of 10,000 held messages', `${Math.round(many.ms)} ms`, 'at most 1.3 times that');
  say('  main thread', `${Math.round(few.work)}, ${Math.round(many.work)} ms`);

  await page.locator(`[aria-label^="${long.name}"]`).first().click();
  // The nebula stays open from here on. Its newest message has to be there first, so that opening
  // it adds nothing to the rows counted next.
  await page.locator(`[aria-label*=": Message ${CHATS.Long}, "]`).waitFor();
  const changed = await drawnBy(async () => {
    await control('set', { people: { speaker: { status: { status: 'dnd', statusText: 'Busy' } } } });
    const payload = { constellationId: constellation.id };
    await control('emit', { to: ['listener'], event: 'constellation:updated', payload });
  });
  say('Message rows drawn when a member says something else', `${changed.messages}`, '0');

  const workOf = await watchWork(page);
  let longest = 0;
  // Two measurements of the same burst, one within the other: `workOf` returns the work of the
  // whole, and the longest piece comes out through the variable.
  const work = await workOf(async () => {
    longest = await longestTask(page, async () => {
      // 100 messages with 50 ms between them make 20 a second for 5 s.
      for (let sent = 0; sent < 100; sent++) {
        const body = `Burst ${sent}`;
        // Not awaited, so that the pace doesn't depend on how quickly the service answers. The
        // text is also the `clientId`, and differs for each message.
        call(`/conversations/${long.conversationId}/messages`, { body, clientId: body }, token);
        await page.waitForTimeout(50);
      }
    });
  });
  say('20 messages a second to an open nebula for 5 s, main thread', `${Math.round(work)} ms`);
  say('  longest piece of work', `${Math.round(longest)} ms`, 'at most 34 ms');
  await page.context().close();
}

/**
 * The order matters: `signals` below is filled in the same one, so its second entry is the long
 * signal.
 */
const REPLIES = [100, 10_000];

/** Signals of a forum, with few replies and with many, and somebody who writes on in the long one. */
export async function measureThreads({ control, call, newPage }: Bench) {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    people: ['asker', 'helper'].map((username) => ({ username })),
    constellations: [{ name: 'Long talks', owner: 'asker', members: { helper: [] }, forum: true }],
  });
  const cid = constellations[0];
  const { token } = await control<{ token: string }>('session', { username: 'helper' });
  type Nebula = { id: string; kind: string; conversationId: string };
  const { constellation } = await call<{ constellation: { nebulas: Nebula[] } }>(
    `/constellations/${cid}`,
    undefined,
    token,
    'GET',
  );
  const forum = constellation.nebulas.find(({ kind }) => kind === 'forum');
  const signals: string[] = [];
  for (const count of REPLIES) {
    const path = `/constellations/${cid}/nebulas/${forum?.id}/threads`;
    const { thread } = await call<{ thread: { id: string } }>(path, { title: `${count} replies` }, token);
    // The replies lie in the forum's own conversation, and the thread's id tells which signal they
    // belong to.
    await control('seed', { messages: [{ chat: forum?.conversationId, threadId: thread.id, count }] });
    signals.push(thread.id);
  }
  const page = await newPage(PHONE, 'asker');
  const drawnBy = await countRows(page);
  const workOf = await watchWork(page);
  await page.goto(`/constellations/${cid}/nebula/${forum?.id}`);
  const newest = (count: number) =>
    page.getByTestId('messages').getByLabel(new RegExp(`: Message ${count},`));
  /** Opens a signal once the list has come to rest. */
  const open = async (count: number) => {
    // The title has the number in full, followed by a space: `100 replies` at the start doesn't
    // match the card of `10000 replies`.
    const card = page.getByRole('button', { name: new RegExp(`^${count} replies`) });
    await card.waitFor();
    await page.waitForTimeout(300);
    // From the press until the newest reply is there. Finding the card and the pause before it are
    // left out.
    return workOf(async () => {
      await card.click();
      await newest(count).waitFor();
    });
  };
  const works: number[] = [];
  for (const count of REPLIES) {
    const work = await medianOf(5, async () => {
      const opened = await open(count);
      // Back to the list of signals, where `open` looks for its card. It comes after the measured
      // part and isn't in the figure.
      await page.goBack();
      return opened;
    });
    works.push(work);
  }
  const [few = 0, many = 0] = works.map(Math.round);
  say('Opening a signal of 100 replies, and of 10,000: work', `${few}, ${many} ms`, 'about the same');
  // Opened once more and left open, since the last run above went back to the list. The work that
  // it returns isn't needed.
  await open(10_000);
  const replies = `/conversations/${forum?.conversationId}/messages`;
  // Goes to the long signal, the one that is open, and is written by the helper while the asker
  // looks on.
  const drawn = await drawnBy(() => call(replies, { body: 'One more', threadId: signals[1] }, token));
  say('Rows drawn for one more reply there', `${drawn.messages}`, '1 or 2');
  await page.context().close();
}
