import { path, request } from '../http';
import type { QrSignInRequest } from '../records';
import { done } from './answers';

/** A computer shows a QR code and waits for this phone to sign it in. */
export const getQrRequest = (id: string) => request<QrSignInRequest>('GET', path`/account/qr/${id}`);

export const answerQrRequest = (id: string, answer: 'approve' | 'decline') =>
  done(request('POST', path`/account/qr/${id}/${answer}`, {}));
