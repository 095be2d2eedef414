/*
 * Helpers for reading calls and answering them. A handler can stop at any depth with `refuse`,
 * which throws a `Refusal`; `answerRefusal` turns that into its JSON answer, and any other error
 * into a plain 500. The readers give empty values for what is absent or of the wrong type, so
 * callers check for emptiness.
 */
import type { Context } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { EMAIL_MAX } from '@/rules';

const codes: Record<number, string> = {
  400: 'invalid',
  401: 'unauthorized',
  403: 'forbidden',
  404: 'not_found',
  409: 'conflict',
  410: 'expired',
  413: 'invalid',
  429: 'too_many_requests',
};

type RefusalBody = { error?: string; message?: string; fields?: Record<string, string> } & Record<
  string,
  unknown
>;

export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: RefusalBody,
  ) {
    super(body.message);
  }
}

/** Ends the call with an answer that the user can read. */
export function refuse(status: number, message: string, more: RefusalBody = {}): never {
  // `more` is spread last and can replace the code from the table: the gate sends 503, which the
  // table lacks, with "paused" instead of "server_error".
  throw new Refusal(status, { error: codes[status] ?? 'server_error', message, ...more });
}

export function answerRefusal(c: Context, error: Error) {
  if (error instanceof Refusal) return c.json(error.body, error.status as ContentfulStatusCode);
  // The details go to the console only; the caller gets a general text.
  console.error(error);
  return c.json({ error: 'server_error', message: 'Something broke in the local service.' }, 500);
}

export const done = (c: Context) => c.body(null, 204);

export const tokenOf = (c: Context) => c.req.header('Authorization')?.replace(/^Bearer /, '') ?? '';

/** The call's JSON body; a call without one reads as an empty record. */
export async function fields(c: Context): Promise<Record<string, unknown>> {
  const text = await c.req.text();
  if (text === '') return {};
  try {
    const body: unknown = JSON.parse(text);
    if (typeof body === 'object' && body !== null && !Array.isArray(body)) {
      return body as Record<string, unknown>;
    }
  } catch {}
  // Reached by text that doesn't parse, and also by valid JSON that isn't a record, such as a list
  // or a number.
  return refuse(400, 'That request is not valid JSON.');
}

export const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

export const textsOf = (value: unknown) =>
  Array.isArray(value) ? value.filter((item): item is string => typeof item === 'string') : [];

/** Whether mail could go there; longer addresses don't exist. */
export const isEmail = (text: string) => text.length <= EMAIL_MAX && /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);

export async function bytes(c: Context, max: number, tooBig: string) {
  const body = new Uint8Array(await c.req.arrayBuffer());
  if (body.length > max) refuse(413, tooBig);
  if (body.length === 0) refuse(400, 'That file is empty.');
  return body;
}
