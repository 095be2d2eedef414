import {
  type CodeMethod,
  changeTwoStep,
  confirmTwoStep,
  getTwoStep,
  type TwoStepAction,
  type TwoStepAnswer,
} from '@/core/api/security';
import type { ApiResult } from '@/core/http';
import { onLive } from '@/core/live/bus';
import type { TwoStepState } from '@/core/records';
import { askAgain, putAnswer, useServer } from '@/core/serverData';

const KEY = ['two-step'];

/** What became of a change. */
export type Outcome = TwoStepAnswer & {
  /** Its own answer never came: what is on was asked for afterwards, and new backup codes weren't seen. */
  isLate?: boolean;
};

export const useTwoStep = () => useServer(KEY, getTwoStep);

/** The address may have been confirmed, without which it can't be turned on. */
onLive((kind) => {
  if (kind === 'account:changed') askAgain(KEY);
});

export const noteTwoStep = (state: TwoStepState) => putAnswer(KEY, state);

export const confirmCode = (method: CodeMethod, code: string) =>
  orDone(confirmTwoStep(code), ({ enabled, phone }) => (method === 'sms' ? phone !== null : enabled));

export const changeWithPassword = (action: TwoStepAction, password: string) =>
  orDone(changeTwoStep(action, password), ({ enabled, phone }) => {
    if (action === 'off') return !enabled;
    return action === 'remove-phone' && phone === null;
  });

/** Where the answer got lost, the change may be in place all the same, and a second try is refused: the state tells. */
async function orDone(
  change: Promise<ApiResult<TwoStepAnswer>>,
  isDone: (state: TwoStepState) => boolean,
): Promise<ApiResult<Outcome>> {
  const answer = await change;
  if (answer.ok) return answer;
  const now = await getTwoStep();
  if (!now.ok || !isDone(now.data)) return answer;
  return { ok: true, data: { status: now.data, backupCodes: null, isLate: true } };
}
