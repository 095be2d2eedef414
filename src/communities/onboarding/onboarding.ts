import { create } from 'zustand';
import { cx } from '@/core/api';
import type { ConstellationDetail, OnboardingAnswers, OnboardingQuestion } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { sameSession } from '@/core/late';
import { useSession } from '@/core/session';
import { putDetail, reloadDetail } from '@/core/stores/constellationDetails';
import { cxSay, useCx } from '@/core/stores/constellations';
import { onRemovedFrom } from '@/core/stores/leaving';
import { needsWelcome } from '../welcome/welcome';

/** Who has answered or put off which constellation's questions, until they leave it or the app ends. */
const useSettledQuestions = create<Record<string, true>>()(() => ({}));

const keyOf = (userId: string | undefined, cid: string) => `${userId} ${cid}`;

/** Its questions aren't asked again for now. */
export const settleQuestions = (cid: string) =>
  useSettledQuestions.setState({ [keyOf(useSession.getState().user?.id, cid)]: true });

onRemovedFrom((cid) =>
  useSettledQuestions.setState(
    ({ [keyOf(useSession.getState().user?.id, cid)]: _, ...others }) => others,
    true,
  ),
);

/** Its questions still wait for my answers. Its owner isn't asked. */
export const needsOnboarding = ({ onboarding, me }: Pick<ConstellationDetail, 'onboarding' | 'me'>) =>
  !!onboarding?.enabled &&
  onboarding.questions.length > 0 &&
  me.onboarding?.onboardedAt === null &&
  !me.owner;

export function useAsksQuestions(c: ConstellationDetail | undefined) {
  const meId = useSession((s) => s.user?.id);
  const isSettled = useSettledQuestions((s) => c !== undefined && keyOf(meId, c.id) in s);
  return !!c && !isSettled && !needsWelcome(c) && needsOnboarding(c);
}

/** A required question needs one of the answers that it has now. */
export const isAnswered = ({ required, answers }: OnboardingQuestion, picked: string[]) =>
  !required || answers.some(({ id }) => picked.includes(id));

export const pickHint = ({ multi }: Pick<OnboardingQuestion, 'multi'>) => (multi ? 'Pick any.' : 'Pick one.');

export type Answered = {
  /** The constellation as the answers have made it. */
  detail: ConstellationDetail;
  /** Shows it so everywhere, unless something newer has come meanwhile. */
  keep: () => void;
};

/** Null when the answers weren't taken, which I am told. */
export async function sendAnswers(cid: string, answers: OnboardingAnswers): Promise<Answered | null> {
  const current = sameSession();
  const held = () => useCx.getState().details[cid];
  const before = held();
  const result = await cx.answerOnboarding(cid, answers, true);
  if (!current()) return null;
  if (!result.ok) {
    cxSay(result.message);
    reloadDetail(cid);
    return null;
  }
  haptic.success();
  const detail = result.data.constellation;
  return { detail, keep: () => (held() === before ? putDetail(detail) : reloadDetail(cid)) };
}

/** Names of the roles that the answers give. Where they give none, the answers themselves. */
export function givenBy({ onboarding, roles }: ConstellationDetail, answers: OnboardingAnswers): string[] {
  const picked = (onboarding?.questions ?? []).flatMap((question) =>
    question.answers.filter(({ id }) => answers[question.id]?.includes(id)),
  );
  const names = picked
    .flatMap(({ roleIds }) => roleIds)
    .flatMap((id) => roles.find((role) => role.id === id)?.name ?? []);
  return [...new Set(names.length > 0 ? names : picked.map(({ label }) => label))];
}

/** How many nebulas I could still open by myself: those that I hide, and those of roles that I can have. */
export function countMore({ browse, unlocks, nebulas }: ConstellationDetail): number {
  const bare = (name: string) => name.replace(/^#/, '');
  const mine = nebulas.map(({ name }) => bare(name));
  const others = Object.values(unlocks)
    .flat()
    .map(bare)
    .filter((name) => !mine.includes(name));
  return browse.length + new Set(others).size;
}
