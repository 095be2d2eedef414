/*
 * Creates polls, takes votes and closes polls. A poll lives inside a message, so each step builds
 * a new poll object and hands it to say or change. Votes are kept as user ids under each answer.
 */
import type { Poll } from '@/core/records';
import { POLL_CHOICES_MAX, POLL_TEXT_MAX } from '@/rules/polls';
import type { Family } from '../../server/frame';
import { fields, refuse, textOf, textsOf } from '../../server/http';
import { stamp } from '../../server/time';
import { messageHere, writingIn } from '../access';
import { change, pollBody, say } from '../writing';

export const polls: Family = (app, service) => {
  app.post('/conversations/:id/polls', async (c) => {
    const form = await fields(c);
    const { me, chat } = writingIn(c, service);
    const question = textOf(form.question).trim();
    const options = textsOf(form.options)
      .map((text) => text.trim())
      .filter(Boolean);
    // Answers are compared after trimming, so "Yes" and " Yes " count as one and aren't enough for
    // a poll.
    if (!question || new Set(options).size < 2) {
      refuse(400, 'A poll needs a question and at least two different answers.');
    }
    if (options.length > POLL_CHOICES_MAX) refuse(400, `Polls can have at most ${POLL_CHOICES_MAX} answers.`);
    if ([question, ...options].some((text) => text.length > POLL_TEXT_MAX)) {
      refuse(400, `Questions and answers can be at most ${POLL_TEXT_MAX} characters.`);
    }
    const poll: Poll = {
      question,
      options: options.map((text) => ({ text, votes: [] })),
      multi: form.multi === true,
      closedAt: null,
    };
    return c.json({ message: say(service, chat, { senderId: me.id, body: pollBody(poll), poll }) });
  });

  app.put('/conversations/:id/messages/:mid/vote', async (c) => {
    const { options: picks } = await fields(c);
    const { me, chat, message } = messageHere(c, service);
    const poll = message.poll ?? refuse(404, "That isn't a poll.");
    if (poll.closedAt) refuse(400, 'This poll is closed.');
    // The list replaces the voter's earlier choice; an empty one, or something that isn't a list,
    // takes the vote back.
    const chosen = Array.isArray(picks) ? picks : [];
    if (chosen.length > 1 && !poll.multi) refuse(400, 'Pick one answer.');
    // Picks are positions in the list of answers. Someone who voted for 0 and now sends [2] is
    // taken out of 0 and added to 2. Positions that don't exist match nothing.
    const options = poll.options.map(({ text, votes }, i) => {
      const others = votes.filter((id) => id !== me.id);
      return { text, votes: chosen.includes(i) ? [...others, me.id] : others };
    });
    return c.json({ message: change(service, chat, message, { poll: { ...poll, options } }) });
  });

  app.post('/conversations/:id/messages/:mid/close-poll', (c) => {
    const { me, chat, message } = messageHere(c, service);
    const poll = message.poll ?? refuse(404, "That isn't a poll.");
    if (message.senderId !== me.id) refuse(403, 'Only its author can close this poll.');
    // Closing a closed poll again keeps the first closing time.
    const closed = { ...poll, closedAt: poll.closedAt ?? stamp() };
    return c.json({ message: change(service, chat, message, { poll: closed }) });
  });
};
