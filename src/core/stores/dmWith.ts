/*
 * Gives the id of the direct chat with a user, from the conversations held or else by having the
 * server open one, and passes a failure on as it came.
 */
import { expectOtherField } from '@/platform/typing';
import { api } from '../api';
import type { ApiResult } from '../http';
import { whileSignedIn } from '../late';
import { upsertConversation } from './chats';
import { useStore } from './store';

/** The direct chat with somebody, which may have to be made first. */
export async function dmWith(userId: string): Promise<ApiResult<string>> {
  const chats = Object.values(useStore.getState().conversations);
  const known = chats.find(({ kind, partner }) => kind === 'dm' && partner?.id === userId);
  // A chat already held needs no request, and `expectOtherField` isn't called for it.
  if (known) return { ok: true, data: known.id };
  expectOtherField();
  const result = await whileSignedIn(api.openDm(userId));
  if (!result.ok) return result;
  upsertConversation(result.data);
  return { ok: true, data: result.data.id };
}
