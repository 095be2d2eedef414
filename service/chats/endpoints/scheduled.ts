/*
 * Keeps messages that are to be sent later and sends them when they are due. They wait in the
 * chat's own list, where a timer looks every second; sending by hand goes through the same send
 * function. An item leaves the list when it is sent or deleted, and one that can't be sent stays
 * with a reason in failed. Only its sender can see or change it.
 */
import type { Context } from 'hono';
import { SCHEDULE_MAX_MS, SCHEDULE_MIN_MS, SCHEDULED_PER_CHAT_MAX } from '@/rules/schedule';
import type { Account } from '../../people/state';
import type { Family } from '../../server/frame';
import { fields, refuse, textOf } from '../../server/http';
import { newId } from '../../server/ids';
import { stamp } from '../../server/time';
import { canWrite, chatHere } from '../access';
import type { Chat, Scheduled } from '../state';
import { previewOf } from '../views';
import { checkLength, naming, say } from '../writing';

/**
 * An unreadable date gives NaN, for which no comparison holds, so the negated test refuses it too.
 * Were the minimum 120,000 ms, anything more than 60,000 ms ahead would pass.
 */
function dueAt(value: unknown) {
  const at = Date.parse(textOf(value));
  const ahead = at - Date.now();
  // A minute's grace for the way here and for clocks that differ.
  if (!(ahead > SCHEDULE_MIN_MS - 60_000)) refuse(400, 'Pick a time at least a minute from now.');
  if (ahead > SCHEDULE_MAX_MS) refuse(400, 'Pick a time within a year.');
  return stamp(at);
}

/**
 * Text of nothing but spaces is refused, but otherwise the text is returned untrimmed.
 */
function checked(value: unknown) {
  const body = textOf(value);
  if (!body.trim()) refuse(400, 'Write something first.');
  checkLength(body);
  return body;
}

export const scheduled: Family = (app, service) => {
  const { state, live } = service;
  const tell = (chat: Chat, userId: string) =>
    live.emit([userId], 'scheduled:changed', { conversationId: chat.id });

  // The right to write is checked at sending time, since it may have been lost after scheduling. A
  // quoted message that can't be found doesn't stop the sending; the quote is just left out.
  function send(chat: Chat, item: Scheduled, sender: Account) {
    const quoted = chat.messages.find(({ id }) => id === item.replyToId);
    if (canWrite(service, chat, sender) && chat.members.has(sender.id)) {
      // The item goes before the message is posted, so an error while posting can't make the timer
      // send it again each second.
      chat.scheduled.splice(chat.scheduled.indexOf(item), 1);
      say(service, chat, {
        senderId: sender.id,
        body: item.body,
        ...naming(service, chat, sender, item.body),
        replyTo: quoted ? previewOf(quoted) : null,
      });
    } else item.failed = "You can't send messages here anymore.";
    tell(chat, sender.id);
  }

  service.everySecond(() => {
    for (const chat of state.chats.values()) {
      // The loop runs over a copy because send takes items out of the list, which would make it
      // skip the next one.
      for (const item of [...chat.scheduled]) {
        const sender = state.accounts.get(item.senderId);
        // Failed items are passed over until an edit clears the failure. Items whose time went by
        // earlier are sent in the next round.
        if (sender && !item.failed && Date.parse(item.sendAt) <= Date.now()) send(chat, item, sender);
      }
    }
  });

  function mine(c: Context) {
    const { me, chat } = chatHere(c, service);
    // Somebody else's item gets the same answer as one that doesn't exist.
    const item = chat.scheduled.find(({ id, senderId }) => id === c.req.param('sid') && senderId === me.id);
    return { me, chat, item: item ?? refuse(404, 'That message was sent or deleted already.') };
  }

  app.get('/conversations/:id/scheduled', (c) => {
    const { me, chat } = chatHere(c, service);
    // The filter makes a new array, so sorting doesn't reorder the chat's own list.
    const list = chat.scheduled
      .filter(({ senderId }) => senderId === me.id)
      .sort((a, b) => (a.sendAt < b.sendAt ? -1 : 1))
      .map(({ id, body, sendAt, failed }) => ({ id, body, sendAt, failed }));
    return c.json({ scheduled: list });
  });

  app.post('/conversations/:id/scheduled', async (c) => {
    const form = await fields(c);
    const { me, chat } = chatHere(c, service);
    if (!canWrite(service, chat, me)) refuse(403, "You can't send messages here.");
    // Failed items still in the list count towards this limit.
    if (chat.scheduled.filter(({ senderId }) => senderId === me.id).length >= SCHEDULED_PER_CHAT_MAX) {
      refuse(400, `You can schedule at most ${SCHEDULED_PER_CHAT_MAX} messages in one chat.`);
    }
    // The text and the time are checked while the item is being built, so a refusal leaves nothing
    // in the list.
    chat.scheduled.push({
      id: newId(),
      senderId: me.id,
      body: checked(form.body),
      sendAt: dueAt(form.sendAt),
      replyToId: textOf(form.replyToId) || null,
      failed: null,
    });
    tell(chat, me.id);
    return c.json({});
  });

  app.patch('/conversations/:id/scheduled/:sid', async (c) => {
    const form = await fields(c);
    const { me, chat, item } = mine(c);
    if (form.body !== undefined) item.body = checked(form.body);
    if (form.sendAt !== undefined) item.sendAt = dueAt(form.sendAt);
    // This gives the item another try: if its time has passed, the timer picks it up in the next
    // round.
    item.failed = null;
    tell(chat, me.id);
    return c.json({});
  });

  app.post('/conversations/:id/scheduled/:sid/send', (c) => {
    const { me, chat, item } = mine(c);
    send(chat, item, me);
    if (item.failed) refuse(403, item.failed);
    return c.json({});
  });

  app.delete('/conversations/:id/scheduled/:sid', (c) => {
    const { me, chat, item } = mine(c);
    chat.scheduled.splice(chat.scheduled.indexOf(item), 1);
    tell(chat, me.id);
    return c.json({});
  });
};
