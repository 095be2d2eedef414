/*
 * Adds or removes one person's emoji reaction on a message, including messages in threads. Both
 * methods first take the person out of that emoji's list, and only put adds them again.
 */
import { MAX_REACTIONS_PER_PERSON } from '@/rules';
import type { Family } from '../../server/frame';
import { refuse } from '../../server/http';
import { chatHere, isCutOff, mayReply, mayWrite, messageAnywhere } from '../access';
import { change } from '../writing';

/** Pictures, flags and keycaps. */
const EMOJI = /^[\p{Extended_Pictographic}\p{Regional_Indicator}]|\u20E3$/u;

export const reactions: Family = (app, service) => {
  for (const method of ['put', 'delete'] as const) {
    app[method]('/conversations/:id/messages/:mid/reactions/:emoji', (c) => {
      const { me, chat } = chatHere(c, service);
      // Friends of the past may still react.
      if (isCutOff(service, chat, me)) refuse(403, "You can't react here anymore.");
      const message = messageAnywhere(chat, c.req.param('mid'));
      if (message.deleted) refuse(404, 'That message was deleted.');
      // In a nebula, adding a reaction takes the right to post in that place; removing one
      // doesn't.
      if (method === 'put' && chat.kind === 'nebula')
        (message.threadId ? mayReply : mayWrite)(service, chat, me);
      const emoji = c.req.param('emoji');
      if (emoji.length > 32 || !EMOJI.test(emoji)) refuse(400, "That isn't an emoji.");
      // The entry for this emoji is a fresh copy, so the push below leaves the stored list alone.
      // Since the person is already out of it, repeating a reaction neither doubles it nor counts
      // towards the limit.
      const others = message.reactions.map((reaction) =>
        reaction.emoji === emoji
          ? { emoji, userIds: reaction.userIds.filter((id) => id !== me.id) }
          : reaction,
      );
      if (method === 'put') {
        const mineSoFar = others.filter(({ userIds }) => userIds.includes(me.id)).length;
        if (mineSoFar >= MAX_REACTIONS_PER_PERSON) refuse(400, "That's enough reactions for one message.");
        const same = others.find((reaction) => reaction.emoji === emoji);
        if (same) same.userIds.push(me.id);
        else others.push({ emoji, userIds: [me.id] });
      }
      // An emoji nobody uses any longer disappears from the message.
      const reactions = others.filter(({ userIds }) => userIds.length > 0);
      return c.json({ message: change(service, chat, message, { reactions }) });
    });
  }
};
