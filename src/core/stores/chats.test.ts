/*
 * A patch without news must leave the very same state object in the store.
 */
import type { Conversation } from '../records';
import { patchConversation, upsertConversation } from './chats';
import { useStore } from './store';

test('only news about a chat draws the chats again', () => {
  // Without a held chat, any patch would leave the state alone.
  upsertConversation({ id: 'c', members: [], unreadCount: 0, lastMessage: null } as unknown as Conversation);
  const drawn = useStore.getState();
  patchConversation('c', { unreadCount: 0 });
  expect(useStore.getState()).toBe(drawn);
  patchConversation('c', { unreadCount: 1 });
  expect(useStore.getState().conversations.c?.unreadCount).toBe(1);
});
