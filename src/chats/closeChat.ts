import { api } from '@/core/api';
import { lookWhether, makeOnce } from '@/core/lostAnswers';
import type { Conversation } from '@/core/records';
import { chatAt } from '@/core/stores/chats';
import { nowAfter } from '@/core/stores/messages';
import { refreshConversations } from '@/core/stores/refresh';
import { change } from '@/core/unsaved';
import { inform } from '@/ui/overlays';

/** Hides the chat from the list until somebody writes in it. */
export async function closeChat(chat: Conversation): Promise<void> {
  const { id, closedAt, lastMessage, unreadCount, mentionCount } = chat;
  // What comes from now on still counts.
  const wanted = {
    closedAt: nowAfter(lastMessage),
    unreadCount: (held: number) => Math.max(0, held - unreadCount),
    mentionCount: (held: Conversation['mentionCount']) => Math.max(0, (held ?? 0) - (mentionCount ?? 0)),
  };
  const isClosed = (now: Conversation) => now.id === id && !!now.closedAt && now.closedAt !== closedAt;
  // Closed once more after a lost answer, it would take along what came meanwhile.
  const close = () =>
    makeOnce(
      ['close', id, closedAt],
      () => api.closeChat(id, true),
      lookWhether(api.listConversations, (chats) => chats.some(isClosed)),
    );
  const result = await change(chatAt(id), wanted, close);
  // Only the server knows how much of what is unread came later.
  if (result.ok) await refreshConversations();
  else await inform("Couldn't close it", result.message);
}
