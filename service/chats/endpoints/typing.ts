/*
 * Passes on typing signals, which arrive over the live connection, and fireflies, which arrive as
 * requests. Both go straight to the members' connections and change nothing in the state.
 */
import { cleanFireflies, isObject } from '@/rules';
import type { Family } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { newId } from '../../server/ids';
import { canWrite, writingIn } from '../access';

/** What is gone in a moment and stored nowhere: who is typing, and fireflies. */
export const typing: Family = (app, service) => {
  const { state, live } = service;

  live.onHeard(({ userId, event, payload }) => {
    if (event !== 'typing' || !isObject(payload)) return;
    const chat = state.chats.get(textOf(payload.conversationId));
    const writer = state.accounts.get(userId);
    // There is no request to answer here, so signals from outsiders, from those who keep their
    // typing private and from those who can't write are dropped silently.
    if (!chat?.members.has(userId) || !writer?.settings.showTyping || !canWrite(service, chat, writer))
      return;
    const others = [...chat.members.keys()].filter((id) => id !== userId);
    live.emit(others, 'typing', { conversationId: chat.id, userId });
  });

  app.post('/conversations/:id/fireflies', async (c) => {
    const form = await fields(c);
    const { me, chat } = writingIn(c, service);
    const burst = cleanFireflies({ conversationId: chat.id, userId: me.id, emoji: form.emoji, id: newId() });
    if (!burst) refuse(400, "Fireflies don't come in that shape.");
    // Unlike typing, a burst goes to its sender as well.
    live.emit(chat.members.keys(), 'chat:fireflies', burst);
    return done(c);
  });
};
