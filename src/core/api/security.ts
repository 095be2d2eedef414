import { path, request } from '../http';
import type { TwoStepState } from '../records';
import { done } from './answers';

/** What only the account's own screen asks. Passwords and codes travel in bodies, never in a path. */

export const signOutDevice = (id: string) => done(request('DELETE', path`/account/sessions/${id}`));

/** A refusal may name the field that is wrong. */
export const changeEmail = (newEmail: string, password: string) =>
  request<unknown>('POST', '/account/email', { newEmail, password });

export const cancelEmailChange = () => done(request('DELETE', '/account/email/pending'));

// Two-step sign-in

export type CodeMethod = 'email' | 'sms';
export type TwoStepAction = 'off' | 'backup-codes' | 'remove-phone';
export type TwoStepAnswer = { status: TwoStepState; backupCodes: string[] | null };

export const getTwoStep = () => request<TwoStepState>('GET', '/account/two-step');

/** Sends a code. `phone` is where texts will go. */
export const startTwoStep = (method: CodeMethod, password: string, phone?: string) =>
  request<{ sentTo: string }>('POST', '/account/two-step/start', { method, password, phone });

export const confirmTwoStep = (code: string) =>
  request<TwoStepAnswer>('POST', '/account/two-step/confirm', { code });

export async function changeTwoStep(action: TwoStepAction, password: string) {
  const result = await request<TwoStepState | TwoStepAnswer>('POST', path`/account/two-step/${action}`, {
    password,
  });
  if (!result.ok) return result;
  const { data } = result;
  return { ok: true as const, data: 'backupCodes' in data ? data : { status: data, backupCodes: null } };
}
