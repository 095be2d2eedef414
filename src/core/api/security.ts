import { path, request } from '../http';
import type { QrSignInRequest, TwoStepState } from '../records';
import { done } from './answers';

/** What only the screens ask that guard an account. Passwords and codes travel in bodies, never in a path. */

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

// Signing a computer in by its QR code

export const getQrRequest = (id: string) => request<QrSignInRequest>('GET', path`/account/qr/${id}`);

export const answerQrRequest = (id: string, answer: 'approve' | 'decline') =>
  done(request('POST', path`/account/qr/${id}/${answer}`, {}));
