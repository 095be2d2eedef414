import { type ApiResult, path, request } from '../http';
import type { Message } from '../records';

/** Hands on one field of the reply's body. */
export async function field<T extends object, K extends keyof T>(
  reply: Promise<ApiResult<T>>,
  name: K,
): Promise<ApiResult<T[K]>> {
  const result = await reply;
  return result.ok ? { ok: true, data: result.data?.[name] } : result;
}

/** Hands on only whether it worked. */
export async function done(reply: Promise<ApiResult>): Promise<ApiResult<null>> {
  const result = await reply;
  return result.ok ? { ok: true, data: null } : result;
}

/** Most calls on messages answer with the message as it stands now. */
export const message = (...call: Parameters<typeof request>) =>
  field(request<{ message: Message }>(...call), 'message');

export const encoded = (value: string | number) => path`?${value}`.slice(1);

/** The query of a path, with its values encoded and the missing ones left out. */
export function query(values: Record<string, string | number | null | undefined>): string {
  const parts = Object.entries(values).flatMap(([name, value]) =>
    value === undefined || value === null ? [] : [`${name}=${encoded(value)}`],
  );
  return parts.length ? `?${parts.join('&')}` : '';
}
