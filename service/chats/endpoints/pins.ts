/*
 * Lists the pinned messages of a chat and pins or unpins them. A chat stores only message ids,
 * newest pin first, and the messages are looked up for each answer.
 */
import { PINS_MAX } from '@/rules/limits';
import type { Account } from '../../people/state';
import type { Family } from '../../server/frame';
import { refuse } from '../../server/http';
import { canWrite, chatHere, isCutOff, messageIn } from '../access';
import { isEvent } from '../reading';
import type { Chat } from '../state';

export const pins: Family = (app, service) => {
  /** In a nebula, pinning is for those who may post there. */
  const canPin = (chat: Chat, me: Account) =>
    chat.kind === 'nebula' ? canWrite(service, chat, me) : !isCutOff(service, chat, me);
  const pinned = (chat: Chat) => chat.pins.map((id) => ({ message: messageIn(chat, id) }));

  app.get('/conversations/:id/pins', (c) => {
    const { me, chat } = chatHere(c, service);
    return c.json({ pins: pinned(chat), canPin: canPin(chat, me) });
  });

  for (const method of ['post', 'delete'] as const) {
    app[method]('/conversations/:id/messages/:mid/pin', (c) => {
      const { me, chat } = chatHere(c, service);
      if (!canPin(chat, me)) refuse(403, "You can't pin messages here.");
      const message = messageIn(chat, c.req.param('mid'));
      // Taking the message out first means that pinning it again moves it to the front and doesn't
      // count it twice. With the maximum already reached, a pinned message can still be moved up,
      // while a new one is refused.
      const others = chat.pins.filter((id) => id !== message.id);
      if (method === 'post') {
        if (message.deleted) refuse(404, 'That message was deleted.');
        if (isEvent(message)) refuse(400, "That line can't be pinned.");
        if (others.length >= PINS_MAX) refuse(400, `You can pin at most ${PINS_MAX} messages.`);
      }
      chat.pins = method === 'post' ? [message.id, ...others] : others;
      // The members, the one who pinned included, get just the chat's id and no list.
      service.live.emit(chat.members.keys(), 'pins:changed', { conversationId: chat.id });
      return c.json({ pins: pinned(chat) });
    });
  }
};
