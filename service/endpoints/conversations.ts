/*
 * Lists the chats the signed-in account is a member of, except those of nebulas, each shaped by
 * conversationOf for that account.
 */
import { conversationOf } from '../chats';
import { type Family, signedIn } from '../frame';

export const conversations: Family = (app, service) => {
  app.get('/conversations', (c) => {
    const { me } = signedIn(c, service);
    const mine = [...service.state.chats.values()].filter(
      (chat) => chat.kind !== 'nebula' && chat.members.has(me.id),
    );
    return c.json({ conversations: mine.map((chat) => conversationOf(service, chat, me)) });
  });
};
