import type { ApiResult } from '@/core/http';
import { sameSession } from '@/core/late';
import type { Message } from '@/core/records';
import { receiveMessage } from '@/core/stores/receive';
import { tellRefusal } from './tellRefusal';

/** Sends what shows only once the server has it, such as a game. False when it was refused, which the user is told. */
export async function sendWithoutEcho(
  chatId: string,
  failure: string,
  call: () => Promise<ApiResult<Message>>,
): Promise<boolean> {
  const current = sameSession();
  const result = await call();
  if (!current()) return false;
  if (result.ok) receiveMessage(result.data, { appActive: true });
  else await tellRefusal(chatId, failure, result.message);
  return result.ok;
}
