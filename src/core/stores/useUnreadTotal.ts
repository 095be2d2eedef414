import { unreadTotal } from './chatList';
import { useWorkedOut } from './useWorkedOut';

/** What is unread in all my chats, for the ways that lead to them from the night side. */
export const useUnreadTotal = (): number =>
  useWorkedOut('conversations', (chats) => unreadTotal(Object.values(chats)));
