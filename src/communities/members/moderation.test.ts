import type { ConstellationDetail, ConstellationMember } from '@/core/constellationRecords';
import { eventually, localService } from '../../../test/client';

const { steer, signIn, calls } = localService();

let gardens = 0;

/** Somebody who looks after a garden that belongs to somebody else, and another member. */
async function moderator() {
  const names = ['owner', 'mod', 'fern'].map((name) => `${name}${++gardens}`) as [string, string, string];
  const [owner, mod, fern] = names;
  const { people, constellations } = await steer<{
    people: Record<string, string>;
    constellations: [string];
  }>('seed', {
    people: names.map((username) => ({
      username,
      displayName: username === fern ? 'Fern de Vries' : username,
    })),
    constellations: [
      {
        ...{ name: 'Garden', owner, visibility: 'public', template: 'friends' },
        members: { [mod]: ['Admin'], [fern]: [] },
      },
    ],
  });
  const [cid] = constellations;
  const me = await signIn(mod);
  me.startConstellations();
  me.startRealtime();
  const c = (await me.loadDetail(cid)) as ConstellationDetail;
  const other = { id: people[fern] ?? '', username: fern, displayName: 'Fern de Vries' };
  return {
    ...me,
    c,
    fern: other,
    member: () => me.useCx.getState().details[cid]?.members.find(({ user }) => user.id === other.id),
    toast: () => me.useCx.getState().toast,
    /** Answers what is asked next: a sheet by its key, a dialog by yes or no. */
    async answer(given: string | boolean | null) {
      await eventually(() => expect(me.useOverlayStack.getState().stack).toHaveLength(1));
      const [entry] = me.useOverlayStack.getState().stack;
      if (entry?.kind === 'sheet') me.answerChoice(entry, given as string | null);
      else if (entry) me.answerConfirm(entry, given === true);
    },
    async type(text: string | null) {
      await eventually(() => expect(me.useAskText.getState().pending).not.toBeNull());
      const { pending } = me.useAskText.getState();
      if (text === null) pending?.answer(null);
      else if (pending) await me.submitText(pending, text);
    },
  };
}

test('a time-out shows at once, and ends again', async () => {
  const me = await moderator();
  const asked = me.pickTimeout(me.c, me.fern);
  await me.answer('1h');
  expect([await asked, me.toast()]).toEqual([true, 'Fern is timed out for 1 hour.']);
  expect(me.member()?.timedOutUntil).not.toBeNull();
  await me.endTimeout(me.c, me.fern);
  expect([me.member()?.timedOutUntil, me.toast()]).toEqual([null, 'Fern can post again.']);
});

test('what was done though its answer was lost isn’t told as a failure', async () => {
  const me = await moderator();
  const voice = me.c.nebulas.find(({ kind }) => kind === 'voice')?.id ?? '';
  const lose = (path: string) =>
    steer('answer', { method: 'POST', path: `/constellations/*/${path}`, lost: true });
  await lose('members/*/timeout');
  const asked = me.pickTimeout(me.c, me.fern);
  await me.answer('1h');
  expect([await asked, me.toast()]).toEqual([true, 'Fern is timed out for 1 hour.']);
  await lose('nebulas/*/voice/mute');
  await me.voiceMute(me.c, voice, me.fern, true);
  expect(me.toast()).toBe('Fern is muted in voice.');
});

test('nobody is removed until the reason is given, even an empty one', async () => {
  const me = await moderator();
  const posts = await calls();
  const sent = async () =>
    (await posts()).filter(({ method, path }) => method === 'POST' && path.includes('/members/'));
  for (const [isSure, reason] of [
    [false, null],
    [true, null],
  ] as const) {
    const asked = me.kickOrBan(me.c, me.fern, false);
    await me.answer(isSure);
    if (isSure) await me.type(reason);
    expect(await asked).toBe(false);
  }
  expect(await sent()).toEqual([]);

  const asked = me.kickOrBan(me.c, me.fern, false);
  await me.answer(true);
  await me.type('  ');
  expect([await asked, me.toast(), me.member()]).toEqual([true, 'Fern was removed.', undefined]);
  expect((await sent()).map(({ body }) => body)).toEqual([{}]);
});

test('a question says which of two is meant who are called the same', async () => {
  const me = await moderator();
  const namesake = { user: { ...me.fern, id: 'other', username: 'other' } } as ConstellationMember;
  const asked = me.kickOrBan({ ...me.c, members: [...me.c.members, namesake] }, me.fern, true);
  expect(me.useOverlayStack.getState().stack).toMatchObject([
    { options: { title: `Ban Fern de Vries (@${me.fern.username})?` } },
  ]);
  await me.answer(false);
  expect(await asked).toBe(false);
});

test('a refused ban says why and keeps the reason, and a member’s sheet closes when they are gone, for good', async () => {
  const me = await moderator();
  const message = 'Not them.';
  await steer('answer', {
    method: 'POST',
    path: '/constellations/*/members/*/ban',
    status: 403,
    body: { message },
  });
  const refused = me.kickOrBan(me.c, me.fern, true);
  await me.answer(true);
  await me.type('Slugs');
  expect([me.toast(), me.useAskText.getState().pending?.question.title]).toEqual([
    message,
    'Why ban Fern? (optional)',
  ]);
  await me.type(null);
  expect(await refused).toBe(false);

  const open = () => me.useMemberSheet.getState().open;
  await me.openMemberSheet(me.c.id, me.fern.id);
  expect(open()).toMatchObject({ userId: me.fern.id });
  const fern = await signIn(me.fern.username);
  await fern.cx.leave(me.c.id);
  await eventually(() => expect(open()).toBeNull());
  await me.openMemberSheet(me.c.id, me.fern.id);
  expect([open(), me.toast()]).toEqual([null, "They aren't in this constellation any more."]);
  await fern.cx.join(me.c.id);
  await eventually(() => expect(me.member()).toBeDefined());
  expect(open()).toBeNull();
  // Somebody who came a moment ago is looked for.
  await me.openMemberSheet(me.c.id, me.fern.id);
  expect(open()).not.toBeNull();
  await me.endSessionLocally();
  expect(open()).toBeNull();
});
