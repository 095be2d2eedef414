import { api } from '@/core/api';
import { whileSignedIn } from '@/core/late';
import type { Message } from '@/core/records';
import { recount } from '@/core/stores/constellationLists';
import { useCx } from '@/core/stores/constellations';
import { holdUnread } from '@/core/stores/markChatRead';
import { refreshConversations } from '@/core/stores/refresh';
import { tellRefusal } from '../tellRefusal';

/** Everything from this message on counts as unread again. True once it does: then it's time to leave the chat. */
export async function markUnread({ conversationId: chatId, id }: Message): Promise<boolean> {
  const place = useCx.getState().chats[chatId];
  let reason = '';
  const isMarked = await holdUnread(chatId, async () => {
    const result = await whileSignedIn(api.markUnread(chatId, id));
    if (!result.ok) reason = result.message;
    else if (place) recount(place.constellationId);
    else await refreshConversations();
    return result.ok;
  });
  if (!isMarked) await tellRefusal(chatId, "Couldn't mark it unread", reason);
  return isMarked;
}
