/*
 * Founds the constellations of the seeded world whose owners have accounts, then fills them with
 * members, history, talks and a crowd. The questions are built first, since they go into founding,
 * and fill reads them back from cx.onboarding. Ids are derived from the constellation's name and a
 * part such as "role Night owl", so role ids made in different functions agree without being
 * handed around. Maya's pins come last, when the constellations she belongs to are in place.
 */
import type { OnboardingQuestion } from '@/core/constellationRecords';
import { dropIn } from '../calls/course';
import { leaveUnread } from '../chats/reading';
import { seatMembers } from '../constellations/access';
import { found } from '../constellations/founding';
import { type Constellation, newPlace } from '../constellations/state';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { idOf } from '../server/ids';
import { DAY, stamp } from '../server/time';
import { letCrowdIn, letCrowdTalk } from './crowd';
import { scene } from './drawings';
import { equip } from './equipment';
import { tellEvents } from './events';
import { festival } from './festival';
import { lookBack } from './lookBack';
import { type Sky, skies } from './skies';
import { tell } from './tell';
import { tellThreads } from './threads';

/** Ids that stay the same, so that addresses outlive a restart. */
const idsOf = (name: string) => (part: string) => idOf(`${name}: ${part}`);

/**
 * An answer's role becomes an id built just as fill builds a member's role ids, which lets fill
 * match the two by plain equality.
 */
function questionsOf({ name, questions = [] }: Sky): OnboardingQuestion[] {
  const idFor = idsOf(name);
  return questions.map(({ title, multi = false, required = false, answers }) => ({
    id: idFor(title),
    title,
    multi,
    required,
    answers: answers.map(([emoji, label, description, role]) => ({
      id: idFor(`${title} ${label}`),
      label,
      description,
      emoji,
      roleIds: role ? [idFor(`role ${role}`)] : [],
    })),
  }));
}

function fill(service: Service, sky: Sky, cx: Constellation) {
  const { state } = service;
  const idFor = idsOf(sky.name);
  const maya = idOf('maya');
  Object.entries(sky.members).forEach(([username, roles], i) => {
    const member = state.accounts.get(idOf(username));
    if (!member) return;
    // Members join a day apart in the order they are listed: with 74 days, the first joined 73
    // days ago and the second 72. A username without an account still uses up its day.
    const joinedAt = stamp(Date.now() - (sky.days - 1 - i) * DAY);
    const roleIds = roles.map((role) => idFor(`role ${role}`));
    // Choices are worked out backwards from roles: a member who holds an answer's role counts as
    // having picked it, and an answer without a role is never picked.
    const answers = cx.onboarding.questions.map(({ id, answers: choices }) => [
      id,
      choices
        .filter((choice) => choice.roleIds.some((role) => roleIds.includes(role)))
        .map((choice) => choice.id),
    ]);
    cx.members.set(member.id, {
      ...newPlace(roleIds, joinedAt),
      welcomedAt: joinedAt,
      onboarding: { answers: Object.fromEntries(answers), onboardedAt: joinedAt },
    });
    member.constellations.push(cx.id);
  });
  lookBack(sky, cx);
  // Only the gap is filled, so the listed members must be in first. Without a crowd the number is
  // zero or less.
  letCrowdIn(service, cx, (sky.crowd ?? 0) - cx.members.size);
  seatMembers(service, cx);

  for (const nebula of cx.nebulas) {
    const chat = state.chats.get(nebula.conversationId);
    if (!chat) continue;
    for (const talk of sky.talks?.[nebula.name] ?? []) tell(service, chat, talk);
    tellEvents(service, cx, nebula);
    for (const id of chat.members.keys()) {
      leaveUnread(chat, id, id === maya ? (sky.unread?.[nebula.name] ?? 0) : 0);
    }
    tellThreads(service, chat, nebula);
    const speaking = (sky.voice?.[nebula.name] ?? []).flatMap((name) => state.accounts.get(idOf(name)) ?? []);
    dropIn(service, chat, speaking);
    if (sky.crowdTalksIn === nebula.name) letCrowdTalk(service, cx, nebula, chat);
  }
}

export function seedConstellations(service: Service, maya: Account) {
  for (const sky of [...skies, festival]) {
    const owner = service.state.accounts.get(idOf(sky.owner));
    if (!owner) continue;
    const createdAt = stamp(Date.now() - sky.days * DAY);
    const { name, visibility, type = null, tags = [], description = null, plan } = sky;
    const questions = questionsOf(sky);
    const about = {
      name,
      visibility,
      type,
      tags,
      description,
      onboarding: { enabled: questions.length > 0, questions },
      icon: sky.icon ? scene(sky.icon, 512, 512) : null,
      banner: sky.banner ? scene(sky.banner, 1200, 400) : null,
    };
    const cx = found(service, owner, plan, about, { idFor: idsOf(name), createdAt });
    fill(service, sky, cx);
    equip(cx);
    if (sky.invites) cx.invites.push({ id: idOf(`${name}: invite`), userId: maya.id, byId: owner.id });
    if (sky.link) {
      const link = { id: idOf(sky.link), code: sky.link, uses: 3, maxUses: null, expiresAt: null };
      cx.links.push({ ...link, createdAt, byId: owner.id });
    }
  }
  // Takes the first of Maya's constellations that the state holds, which makes the order of skies
  // matter. A nebula renamed there loses its pin.
  const [street] = maya.constellations.flatMap((id) => service.state.constellations.get(id) ?? []);
  const pinned = ['over-the-fence', 'swap-shelf', 'Front steps'];
  maya.pinnedNebulas = street?.nebulas.filter(({ name }) => pinned.includes(name)).map(({ id }) => id) ?? [];
}
