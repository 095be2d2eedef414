import { PINS_MAX } from '@/rules';
import { type Family, signedIn } from '../../server/frame';
import { refuse } from '../../server/http';
import { chatOf, isCutOff, mayTakePart, messageIn } from '../access';
import type { Chat } from '../state';

export const pins: Family = (app, service) => {
  const pinned = (chat: Chat) => chat.pins.map((id) => ({ message: messageIn(chat, id) }));

  app.get('/conversations/:id/pins', (c) => {
    const { me } = signedIn(c, service);
    const { chat } = chatOf(service, c.req.param('id'), me);
    return c.json({ pins: pinned(chat), canPin: !isCutOff(service, chat, me) });
  });

  for (const method of ['post', 'delete'] as const) {
    app[method]('/conversations/:id/messages/:mid/pin', (c) => {
      const { me } = signedIn(c, service);
      const { chat } = chatOf(service, c.req.param('id'), me);
      mayTakePart(service, chat, me);
      const message = messageIn(chat, c.req.param('mid'));
      const others = chat.pins.filter((id) => id !== message.id);
      if (method === 'post') {
        if (message.deleted) refuse(404, 'That message was deleted.');
        if (others.length >= PINS_MAX) refuse(400, `You can pin at most ${PINS_MAX} messages.`);
      }
      chat.pins = method === 'post' ? [message.id, ...others] : others;
      service.live.emit(chat.members.keys(), 'pins:changed', { conversationId: chat.id });
      return c.json({ pins: pinned(chat) });
    });
  }
};
