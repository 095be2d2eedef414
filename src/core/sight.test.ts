/*
 * Walks one chat through the conditions of `seesChat`, changing the stores step by step and
 * collecting each answer in `seen`.
 */
import { chat, message } from '../../test/records';
import { hideChat, noteLanterns, seesChat } from './sight';
import { setConversations } from './stores/chats';
import { putMessage, setChatMessages } from './stores/messages';
import { setViewing } from './stores/viewing';

// Holds the app in front, so that only the stores decide.
jest.mock('@/platform/foreground', () => ({ inForeground: () => true, onForegroundChange: () => () => {} }));

test('a chat is seen by whoever has its newest message in view, and has had the lanterns above it', () => {
  const at = (second: number) => ({ id: `${second}`, createdAt: `2030-05-01T10:00:0${second}.000Z` });
  const [lantern, second, newest] = [message({ ...at(1), lantern: true }), message(at(2)), message(at(3))];
  // Three unread reach back to the lantern, and the newest message isn't in the chat's own list
  // yet.
  setConversations([chat({ unreadCount: 3, lastMessage: newest })]);
  setChatMessages('chat', { list: [lantern, second], loaded: true });
  // Has no effect: the chat isn't being viewed yet.
  noteLanterns('chat', () => true);
  setViewing('chat');
  const seen = [seesChat('chat')];
  const look = () => seen.push(seesChat('chat'));

  putMessage(newest);
  look();
  const uncover = hideChat('covered', 'chat');
  // Nor does this count, while something covers the chat.
  noteLanterns('chat', () => true);
  uncover();
  look();
  noteLanterns('chat', (id) => id === lantern.id);
  look();
  const comeBack = hideChat('scrolledUp', 'chat');
  look();
  comeBack();
  look();
  setViewing('another');
  look();
  expect(seen).toEqual([false, false, false, true, false, true, false]);
});
