/*
 * Lets people start a group chat, rename it, add and remove members, and set or drop its photo.
 * The routes that change a group that exists go through groupHere, which turns other kinds of chat
 * away. A change is made on the chat object in shared state first, then written into the chat with
 * note, and then its people are told through tellChats. Creating and adding both pass the
 * requested ids through guests before they count heads against GROUP_MAX.
 */
import type { Context } from 'hono';
import { cleanGroupName, GROUP_MAX, GROUP_NAME_MAX } from '@/rules';
import { callIn } from '../../calls/access';
import { expel } from '../../calls/course';
import { guests } from '../../people/friendships';
import { account } from '../../people/views';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { sendPicture, takePicture } from '../../server/pictures';
import { chatHere } from '../access';
import { type Chat, newChat, newMembership } from '../state';
import { conversationOf } from '../views';
import { note, tellChats } from '../writing';

/**
 * A name that comes out of cleanGroupName empty or missing skips the length check and is returned
 * as it is, so callers must cope with a group that has no name.
 */
function groupName(value: unknown) {
  const name = cleanGroupName(textOf(value));
  if (name && name.length > GROUP_NAME_MAX) {
    refuse(400, `Group names can be at most ${GROUP_NAME_MAX} characters.`);
  }
  return name;
}

/** Who is in a group, and what it's called and looks like. */
export const groups: Family = (app, service) => {
  const { state } = service;

  // Calling refuse ends the request, so whoever gets a result back holds a group.
  function groupHere(c: Context) {
    const { me, chat } = chatHere(c, service);
    if (chat.kind !== 'group') refuse(400, 'Only groups can do that.');
    return { me, chat };
  }

  // The members are read at the moment of the call, so someone just added is told and someone just
  // removed is not.
  const tellMembers = (chat: Chat) => tellChats(service, chat.members.keys());

  app.post('/conversations/group', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    const others = guests(service, me, form.userIds);
    if (others.length < 2) refuse(400, 'Pick at least two friends.');
    // The creator joins on top of the others, hence >=: were the maximum 10, 9 others would make a
    // full group and 10 would be one too many.
    if (others.length >= GROUP_MAX) refuse(400, `Groups can have at most ${GROUP_MAX} people.`);
    const name = groupName(form.name);
    const chat = newChat({ kind: 'group', createdBy: me.id, name }, [me.id, ...others]);
    state.chats.set(chat.id, chat);
    note(service, chat, me, { type: 'created', name });
    tellMembers(chat);
    return c.json({ conversation: conversationOf(service, chat, me) });
  });

  app.patch('/conversations/:id', async (c) => {
    // The body is read before the chat is looked up. Nothing waits after that, so no other request
    // can change the group between the checks and the change.
    const form = await fields(c);
    const { me, chat } = groupHere(c);
    if (form.name === undefined) refuse(400, 'Give the group a name.');
    const name = groupName(form.name);
    // Saving the same name again leaves no note and tells nobody.
    if (chat.name !== name) {
      chat.name = name;
      note(service, chat, me, { type: 'renamed', name });
      tellMembers(chat);
    }
    return c.json({ conversation: conversationOf(service, chat, me) });
  });

  app.post('/conversations/:id/members', async (c) => {
    const form = await fields(c);
    const { me, chat } = groupHere(c);
    // People already in the group are left out first, so they neither count against the maximum
    // nor get a fresh membership in place of their own.
    const userIds = guests(service, me, form.userIds).filter((id) => !chat.members.has(id));
    if (userIds.length === 0) refuse(400, "They're in this group already.");
    if (chat.members.size + userIds.length > GROUP_MAX) {
      refuse(400, `Groups can have at most ${GROUP_MAX} people.`);
    }
    for (const id of userIds) chat.members.set(id, newMembership());
    note(service, chat, me, { type: 'added', userIds });
    tellMembers(chat);
    return done(c);
  });

  app.delete('/conversations/:id/members/:userId', (c) => {
    const { me, chat } = groupHere(c);
    const userId = c.req.param('userId');
    if (!chat.members.has(userId)) refuse(404, "They aren't in this group.");
    // Anybody may take themselves out; taking out someone else is for the owner.
    if (userId !== me.id && chat.createdBy !== me.id) refuse(403, 'Only the owner can remove people.');
    const call = callIn(service, chat);
    if (call) expel(service, call, account(service, userId));
    chat.members.delete(userId);
    note(service, chat, me, userId === me.id ? { type: 'left' } : { type: 'removed', userId });
    // A Map keeps the order of insertion, so this is the first member left after the deletion. If
    // A owns a group of A, B and C and leaves, B takes over. With nobody left, heir is undefined
    // and the whole chat goes.
    const [heir] = chat.members.keys();
    if (userId === chat.createdBy && heir) chat.createdBy = heir;
    if (!heir) state.chats.delete(chat.id);
    // The person who went is no longer among the members and has to be named separately to hear of
    // it.
    tellChats(service, [userId, ...chat.members.keys()]);
    return done(c);
  });

  app.put('/conversations/:id/photo', async (c) => {
    const { me, chat } = groupHere(c);
    chat.photo = await takePicture(c);
    note(service, chat, me, { type: 'photo', removed: false });
    tellMembers(chat);
    return c.json({ photoVersion: chat.photo.version });
  });

  app.delete('/conversations/:id/photo', (c) => {
    const { me, chat } = groupHere(c);
    if (chat.photo) {
      chat.photo = null;
      note(service, chat, me, { type: 'photo', removed: true });
      tellMembers(chat);
    }
    return c.json({});
  });

  app.get('/conversations/:id/photo/:version', (c) => {
    const { chat } = chatHere(c, service);
    return sendPicture(c, chat.photo, c.req.param('version'));
  });
};
