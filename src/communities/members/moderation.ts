import { cx } from '@/core/api';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { firstNameOf } from '@/core/format';
import type { ApiResult } from '@/core/http';
import { doSurely } from '@/core/lostAnswers';
import { firstNameIn, wholeNameIn } from '@/core/memberNames';
import type { Person } from '@/core/records';
import { refreshCardsSoon } from '@/core/stores/constellationLists';
import { cxSay } from '@/core/stores/constellations';
import { runDetail } from '@/core/stores/runDetail';
import { MODERATION_REASON_MAX, TIMEOUT_LENGTHS } from '@/rules/constellations';
import { askText } from '@/ui/night/askText';
import { chooseFrom, confirm } from '@/ui/overlays';

/** What moderators do to a member. Each asks what it needs to know, and tells what came of it. */

type Place = Pick<ConstellationDetail, 'id' | 'name' | 'members'>;
type Someone = Pick<Person, 'id' | 'displayName' | 'username'>;

async function settle(call: Parameters<typeof runDetail>[0], told: string): Promise<boolean> {
  const isDone = await runDetail(call);
  if (isDone) cxSay(told);
  return isDone;
}

export async function pickTimeout(c: Place, person: Someone): Promise<boolean> {
  const name = firstNameIn(c, person);
  const items = TIMEOUT_LENGTHS.map(({ id, name }) => ({ key: id, label: name, icon: 'clock' as const }));
  const key = await chooseFrom(items, `Time out ${name}`);
  const length = TIMEOUT_LENGTHS.find(({ id }) => id === key);
  if (!length) return false;
  const isDone = await settle(
    doSurely(() => cx.timeout(c.id, person.id, length.id)),
    `${name} is timed out for ${length.name}.`,
  );
  if (isDone) haptic.success();
  return isDone;
}

export async function endTimeout(c: Place, person: Someone): Promise<void> {
  await settle(
    doSurely(() => cx.endTimeout(c.id, person.id)),
    `${firstNameOf(person)} can post again.`,
  );
}

/** Whoever cancels the reason has thought better of it. */
export async function kickOrBan(c: Place, person: Someone, ban: boolean): Promise<boolean> {
  const name = firstNameIn(c, person);
  const wholeName = wholeNameIn(c, person);
  const isSure = await confirm({
    title: ban ? `Ban ${wholeName}?` : `Kick ${wholeName} from ${c.name}?`,
    message: ban
      ? `They're removed and can't come back to ${c.name} until they're unbanned.`
      : 'They can join again with an invite.',
    confirmLabel: ban ? 'Ban' : 'Kick',
    danger: true,
  });
  if (!isSure) return false;
  const remove = ban ? cx.ban : cx.kick;
  const reason = await askText(`Why ${ban ? 'ban' : 'kick'} ${name}? (optional)`, {
    placeholder: 'Saved to the moderation log',
    allowEmpty: true,
    max: MODERATION_REASON_MAX,
    use: (reason) =>
      settle(
        doSurely(() => remove(c.id, person.id, reason || undefined)),
        `${name} ${ban ? 'is banned' : 'was removed'}.`,
      ),
  });
  if (reason === null) return false;
  haptic.success();
  refreshCardsSoon();
  return true;
}

/** What comes of it in voice is heard live. */
async function inVoice(call: () => Promise<ApiResult>, told: string): Promise<void> {
  const result = await doSurely(call);
  cxSay(result.ok ? told : result.message);
}

export async function voiceMute(c: Place, nid: string, person: Someone, muted: boolean): Promise<void> {
  const told = `${firstNameOf(person)} ${muted ? 'is muted in voice' : 'can talk again'}.`;
  await inVoice(() => cx.voiceMute(c.id, nid, person.id, muted), told);
}

export async function voiceDisconnect(c: Place, nid: string, person: Someone): Promise<void> {
  await inVoice(
    () => cx.voiceDisconnect(c.id, nid, person.id),
    `${firstNameOf(person)} was disconnected from voice.`,
  );
}
