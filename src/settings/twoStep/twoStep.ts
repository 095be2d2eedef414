import { create } from 'zustand';
import {
  type CodeMethod,
  changeTwoStep,
  confirmTwoStep,
  getTwoStep,
  type TwoStepAction,
  type TwoStepAnswer,
} from '@/core/api/security';
import type { ApiResult } from '@/core/http';
import { sameSession } from '@/core/late';
import { onLive } from '@/core/live/bus';
import type { TwoStepState } from '@/core/records';
import { askAgain, putAnswer, useServer } from '@/core/serverData';
import { onSignOut } from '@/core/session';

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

/** Whether new backup codes may have been made that nobody has seen. It outlives the screen that asked for them. */
export const useLostCodes = create(() => ({ areLost: false }));

onSignOut(() => useLostCodes.setState({ areLost: false }));

export const noteCodesSeen = () => useLostCodes.setState({ areLost: false });

export const confirmCode = (method: CodeMethod, code: string) =>
  method === 'sms'
    ? orDone(confirmTwoStep(code), ({ phone }) => phone !== null)
    : withCodes(orDone(confirmTwoStep(code), ({ enabled }) => enabled));

export function changeWithPassword(action: TwoStepAction, password: string) {
  const change = changeTwoStep(action, password);
  if (action === 'backup-codes') return withCodes(orDone(change, () => false));
  return orDone(change, ({ enabled, phone }) => (action === 'off' ? !enabled : phone === null));
}

/** What brings new backup codes: they count as lost until they are shown. */
async function withCodes(change: Promise<ApiResult<Outcome>>): Promise<ApiResult<Outcome>> {
  const current = sameSession();
  const answer = await change;
  const mayExist = answer.ok ? answer.data.backupCodes || answer.data.isLate : answer.error === 'unreachable';
  if (mayExist && current()) useLostCodes.setState({ areLost: true });
  return answer;
}

/** Where the answer got lost, the change may be in place all the same, and a second try is refused: the state tells. */
async function orDone(
  change: Promise<ApiResult<TwoStepAnswer>>,
  isDone: (state: TwoStepState) => boolean,
): Promise<ApiResult<Outcome>> {
  const current = sameSession();
  const answer = await change;
  if (answer.ok) return answer;
  const now = await getTwoStep();
  if (!now.ok) return answer;
  // Refused, perhaps, because another device has changed it meanwhile.
  if (current()) noteTwoStep(now.data);
  if (!isDone(now.data)) return answer;
  return { ok: true, data: { status: now.data, backupCodes: null, isLate: true } };
}
