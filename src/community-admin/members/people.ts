/*
 * Answers join requests, lifts bans and hands a constellation to a new owner. Answering and
 * lifting work alike: the call goes out through `doSurely`, a failure ends it there, and after a
 * success the person is taken out of the held list and a toast says so. Handing over touches no
 * such list; it asks who, then asks for a confirmation, and sends the call last.
 */
import { cx } from '@/core/api';
import type { Ban, ConstellationDetail, JoinRequest } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { firstNameOf, wholeName } from '@/core/format';
import { doSurely, makeOnce } from '@/core/lostAnswers';
import { wholeNameIn } from '@/core/memberNames';
import type { Person } from '@/core/records';
import { rankOf, topRole } from '@/core/roles';
import { putAnswer } from '@/core/serverData';
import { cxSay } from '@/core/stores/constellations';
import { runDetail } from '@/core/stores/runDetail';
import { chooseFrom, confirm } from '@/ui/overlays';

/**
 * The edits below find a held list by this key, so whatever loads the list has to use the same
 * one.
 */
export const requestsOf = (cid: string) => ['join requests', cid];
export const bansOf = (cid: string) => ['bans', cid];

/**
 * A list that is undefined counts as empty.
 */
const without = <One extends { user: Person }>(list: One[] = [], id: string) =>
  list.filter(({ user }) => user.id !== id);

export async function decide(cid: string, { user }: JoinRequest, letIn: boolean): Promise<void> {
  if (!(await runDetail(doSurely(() => cx.decide(cid, user.id, letIn))))) return;
  haptic.success();
  // Where no list is held, `held` goes back as it is, rather than as an empty list that would look
  // loaded.
  putAnswer<{ requests: JoinRequest[] }>(
    requestsOf(cid),
    (held) => held && { requests: without(held.requests, user.id) },
  );
  cxSay(letIn ? `${firstNameOf(user)} is in.` : 'Request declined.');
}

export async function unban(cid: string, { user }: Ban): Promise<void> {
  const result = await doSurely(() => cx.unban(cid, user.id));
  if (!result.ok) return cxSay(result.message);
  putAnswer<{ bans: Ban[] }>(bansOf(cid), (held) => held && { bans: without(held.bans, user.id) });
  cxSay(`${firstNameOf(user)} can join again.`);
}

/** Hands the constellation over, to a person: a program could never give it back. */
export async function transfer(c: ConstellationDetail): Promise<void> {
  // Highest rank first; equal ranks keep the order of the members, as the sort is stable.
  const heirs = c.members
    .filter(({ user }) => user.id !== c.ownerId && !user.bot && !user.tool)
    .map(({ user }) => ({ user, rank: rankOf(c, user.id) }))
    .sort((a, b) => b.rank - a.rank);
  if (heirs.length === 0) return cxSay("There's nobody else here yet.");
  const key = await chooseFrom(
    heirs.map(({ user }) => ({
      key: user.id,
      label: wholeName(user),
      detail: `@${user.username} · ${topRole(c, user.id).name}`,
    })),
    'Who should own it?',
  );
  // A key that matches nobody, such as null, ends it here without a word.
  const heir = heirs.find(({ user }) => user.id === key)?.user;
  if (!heir) return;
  const isSure = await confirm({
    title: `Make ${wholeNameIn(c, heir)} the Owner?`,
    message: `You'll become an Admin of ${c.name}, and only they can give it back.`,
    confirmLabel: 'Transfer ownership',
    danger: true,
  });
  // The call is made only after a yes, because `||` stops at the first no.
  if (!isSure || !(await runDetail(handOver(c.id, heir.id)))) return;
  haptic.success();
  cxSay(`${firstNameOf(heir)} owns ${c.name} now.`);
}

/** Once it's done, only its new owner could do it again. */
const handOver = (cid: string, heirId: string) =>
  makeOnce(
    ['owner', cid, heirId],
    () => cx.transfer(cid, heirId),
    async () => {
      const result = await cx.get(cid);
      return result.ok && result.data.constellation.ownerId !== heirId
        ? { ok: true, data: undefined }
        : result;
    },
  );
