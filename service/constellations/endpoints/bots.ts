/*
 * Lists the commands of a constellation's bots, runs them, and passes on button presses. A bot
 * takes part while it is a member and programs has an entry under its username. Both ways of
 * calling a program go through told, which ties its replies to one chat and one bot. What the
 * program returns then decides the answer: false means undelivered.
 */
import type { MessageButton } from '@/core/records';
import { parseSlashCommand } from '@/rules/slashCommands';
import { chatOf, mayWrite, messageIn } from '../../chats/access';
import type { Chat } from '../../chats/state';
import { naming, say } from '../../chats/writing';
import { programs } from '../../outside/bots';
import type { Account } from '../../people/state';
import { personOf } from '../../people/views';
import type { Family } from '../../server/frame';
import { fields, refuse, textOf } from '../../server/http';
import { inside } from '../access';
import type { Constellation } from '../state';

/** Commands and buttons, which the service hands on to the programs behind the bots. */
export const bots: Family = (app, service) => {
  // Keeps the order of the members map. Accounts that aren't bots, or have no program, drop out
  // here.
  const botsOf = (cx: Constellation) =>
    [...cx.members.keys()].flatMap((id) => {
      const bot = service.state.accounts.get(id);
      const program = bot?.program === 'bot' && programs[bot.username];
      return bot && program ? [{ bot, program }] : [];
    });

  const told = (cx: Constellation, chat: Chat, bot: Account, by: Account, text = '') => ({
    cx,
    by,
    text,
    // Returns undefined on purpose of the type: a command may end with its result and still count
    // as delivered, since only false doesn't.
    say(body: string, buttons?: MessageButton[]): undefined {
      say(service, chat, { senderId: bot.id, body, buttons, ...naming(service, chat, bot, body) });
    },
  });

  app.get('/constellations/:cid/commands', (c) => {
    const { me, cx } = inside(c, service);
    const commands = botsOf(cx).flatMap(({ bot, program }) =>
      program.commands.map(({ name, description }) => ({ name, description, bot: personOf(bot, me) })),
    );
    return c.json({ commands });
  });

  app.post('/constellations/:cid/commands/run', async (c) => {
    // The form is awaited before anything is looked up, so the checks and the command then run on
    // the same state without a pause.
    const form = await fields(c);
    const { me, cx } = inside(c, service);
    const nebula = cx.nebulas.find(({ id }) => id === form.nebulaId);
    // The nebula was sought among all of them, so it is chatOf that has to turn away those who
    // aren't in its chat.
    const { chat } = chatOf(service, nebula?.conversationId ?? '', me);
    mayWrite(service, chat, me);
    const typed = parseSlashCommand(textOf(form.input));
    // If two bots share a command name, the one that comes first among the members answers. run
    // isn't awaited, so a promise would count as delivered.
    for (const { bot, program } of botsOf(cx)) {
      const command = program.commands.find(({ name }) => name === typed?.name);
      if (!command) continue;
      const reply = command.run(told(cx, chat, bot, me, typed?.text));
      return c.json({ delivered: reply !== false });
    }
    return refuse(404, 'No bot here knows that command.');
  });

  // Also for those who may not write: a button is no message.
  app.post('/constellations/:cid/messages/:mid/buttons/:button', (c) => {
    const { me, cx } = inside(c, service);
    const mid = c.req.param('mid');
    // Membership of the chat stands for seeing the nebula, which holds because seatMembers keeps
    // the two alike. A message elsewhere gets the same 404 as none.
    const chat = [...service.state.chats.values()].find(
      ({ constellationId, members, messages }) =>
        constellationId === cx.id && members.has(me.id) && messages.some(({ id }) => id === mid),
    );
    if (!chat) return refuse(404, "We couldn't find that message.");
    const { senderId, buttons } = messageIn(chat, mid);
    const sender = botsOf(cx).find(({ bot }) => bot.id === senderId);
    const button = buttons?.find(({ id }) => id === c.req.param('button'));
    // The key comes from a button found on the message, not straight from the path, so other
    // properties of the object can't be reached.
    const press = button && sender?.program.buttons[button.id];
    if (!sender || !press) return refuse(404, 'That button is gone.');
    const reply = press(told(cx, chat, sender.bot, me));
    // A reply of 'Off we go' gives delivered true with that message, undefined gives delivered
    // true alone, and false gives delivered false alone.
    return c.json({ delivered: reply !== false, ...(reply && { message: reply }) });
  });
};
