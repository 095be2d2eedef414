/*
 * Serves a chat's history page by page and accepts new messages. Both routes sign the caller in
 * and look the chat up for that account first. A post then passes a repeat check and the body
 * checks before say stores it.
 */
import { chatOf, mayWrite, messageIn, namedIn, previewOf, say } from '../chats';
import { type Family, fields, refuse, signedIn, textOf } from '../frame';
import { peopleOf } from '../people';

const MESSAGE_MAX = 4000;

export const messages: Family = (app, service) => {
  const { state, settings } = service;

  app.get('/conversations/:id/messages', (c) => {
    const { me } = signedIn(c, service);
    const { chat } = chatOf(service, c.req.param('id'), me);
    const before = c.req.query('before');
    // The message named by before is left out. With 120 messages and a page size of 50, the first
    // page is 70 to 119, and asking before number 70 gives 20 to 69.
    const end = before ? chat.messages.indexOf(messageIn(chat, before)) : chat.messages.length;
    const start = Math.max(0, end - settings.pageSize);
    const page = chat.messages.slice(start, end);
    return c.json({ messages: page, people: peopleOf(service, namedIn(page), me), hasMore: start > 0 });
  });

  app.post('/conversations/:id/messages', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    const { chat } = chatOf(service, c.req.param('id'), me);
    mayWrite(service, chat, me);
    const clientId = textOf(form.clientId);
    // Includes the sender, so equal client ids from two members don't clash. A resend finds its
    // first message here and is answered with it instead of posting twice.
    const key = `${me.id} ${clientId}`;
    const first = clientId && chat.posted.get(key);
    if (first) return c.json({ message: messageIn(chat, first) });

    const body = textOf(form.body);
    if (body.trim() === '') refuse(400, 'Write something first.');
    if (body.length > MESSAGE_MAX) refuse(400, `Messages can be at most ${MESSAGE_MAX} characters.`);
    const replyTo = textOf(form.replyToId);
    const message = say(service, chat, {
      senderId: me.id,
      body,
      replyTo: replyTo ? previewOf(messageIn(chat, replyTo)) : null,
      mentions: mentionsIn(body, [...chat.members.keys()]),
      ...(clientId && { clientId }),
    });
    if (clientId) chat.posted.set(key, message.id);
    return c.json({ message });
  });

  const mentionsIn = (body: string, memberIds: string[]) => {
    const named = new Set([...body.matchAll(/@([\w.]+)/g)].map(([, name]) => name?.toLowerCase()));
    return memberIds.filter((id) => named.has(state.accounts.get(id)?.username.toLowerCase()));
  };
};
