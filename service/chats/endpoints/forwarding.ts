/*
 * Lists the chats that a person can forward to, and copies a message into the chosen ones. A
 * request first finds the message and checks once whether it may be passed on at all. Then it
 * tries the targets one after another, so a refusal in one doesn't stop the rest, and the answer
 * tells which were sent and which failed.
 */
import type { ForwardTarget } from '@/core/records';
import { chatTitle, FORWARD_TARGETS_MAX, memberCountLabel } from '@/rules';
import { nebulaLabel } from '@/rules/nebulas';
import { nebulaOfChat } from '../../constellations/access';
import type { Account } from '../../people/state';
import { type Family, signedIn } from '../../server/frame';
import { fields, Refusal, refuse, textOf, textsOf } from '../../server/http';
import { newId } from '../../server/ids';
import { canWrite, chatOf, mayWrite, messageIn } from '../access';
import { isEvent } from '../reading';
import type { Chat } from '../state';
import { activityAt, conversationOf } from '../views';
import { checkLength, naming, say } from '../writing';

/** Passes messages on from one chat to others. */
export const forwarding: Family = (app, service) => {
  const { state } = service;

  // Describes a chat for the picker. Null means it can't be offered, as with a nebula that isn't
  // of the text kind, and the list below drops it.
  function targetOf(chat: Chat, me: Account): ForwardTarget | null {
    if (chat.kind === 'nebula') {
      const { cx, nebula } = nebulaOfChat(state, chat) ?? {};
      if (!cx || nebula?.kind !== 'text') return null;
      const { id: constellationId, name: subtitle, color, icon } = cx;
      return {
        conversationId: chat.id,
        kind: 'nebula',
        title: nebulaLabel(nebula),
        subtitle,
        constellationId,
        color,
        iconVersion: icon?.version ?? null,
      };
    }
    const { kind, partner, ...about } = conversationOf(service, chat, me);
    return {
      conversationId: chat.id,
      kind,
      title: chatTitle({ kind, partner, ...about }),
      subtitle: partner ? `@${partner.username}` : memberCountLabel(about.memberCount),
      ...(partner && { userId: partner.id, avatarVersion: partner.avatarVersion }),
    };
  }

  app.get('/conversations/forward-targets', (c) => {
    const { me } = signedIn(c, service);
    const targets = [...state.chats.values()]
      .filter((chat) => chat.members.has(me.id) && canWrite(service, chat, me))
      .sort((a, b) => (activityAt(a) < activityAt(b) ? 1 : -1))
      .flatMap((chat) => targetOf(chat, me) ?? []);
    return c.json({ targets });
  });

  app.post('/conversations/messages/:mid/forward', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    // A chat that was picked twice gets the message once and counts once towards the limit.
    const to = [...new Set(textsOf(form.to))];
    if (to.length === 0 || to.length > FORWARD_TARGETS_MAX)
      refuse(400, `Pick up to ${FORWARD_TARGETS_MAX} chats.`);
    const from = [...state.chats.values()].find(
      (chat) => chat.members.has(me.id) && chat.messages.some(({ id }) => id === c.req.param('mid')),
    );
    if (!from) return refuse(404, "We couldn't find that message.");
    const home = nebulaOfChat(state, from)?.cx;
    // Only an explicit false forbids forwarding. Chats without a constellation give undefined here
    // and pass.
    if (home?.forwarding === false) refuse(403, `Messages of ${home.name} can't be forwarded.`);
    const original = messageIn(from, c.req.param('mid'));
    if (original.deleted) refuse(404, 'That message was deleted.');
    const { lantern, poll, game, buttons } = original;
    if (isEvent(original) || lantern || poll || game || buttons) refuse(400, "That can't be forwarded.");
    const note = textOf(form.note).trim();
    // Checked before the loop, so a note that is too long refuses the request before anything has
    // been sent.
    checkLength(note);

    // A message that was forwarded before keeps its first source. If Ana's words go from chat 1 to
    // chat 2 and from there to chat 3, chat 3 still names Ana as the sender, not the person who
    // passed them on.
    const source = original.forwarded ?? {
      name: state.accounts.get(original.senderId)?.displayName ?? 'Somebody',
      where: home?.name ?? from.name,
      at: original.createdAt,
    };
    // An earlier forward is excluded because its source names the chat it first came from, and the
    // openness of the present one says nothing about that.
    const isPublic = home && home.visibility !== 'invite' && !original.forwarded;
    /** A private group may be a surprise: only its members read its name. */
    const mayNameSource = (chat: Chat) =>
      isPublic || [...chat.members.keys()].every((id) => from.members.has(id));

    const sent: unknown[] = [];
    const failed: { conversationId: string; reason: string }[] = [];
    for (const conversationId of to) {
      try {
        const { chat } = chatOf(service, conversationId, me);
        mayWrite(service, chat, me);
        sent.push(
          say(service, chat, {
            senderId: me.id,
            body: original.body,
            attachments: original.attachments.map((attachment) => copyFile(attachment.id, chat.id)),
            gif: original.gif,
            linkPreview: original.linkPreview,
            forwarded: mayNameSource(chat) ? source : { ...source, where: null },
          }),
        );
        // The note follows as a message of its own, so it stands below the forwarded one.
        if (note) say(service, chat, { senderId: me.id, body: note, ...naming(service, chat, me, note) });
      } catch (error) {
        // Only refusals count as the failure of a single target. Any other error ends the whole
        // request.
        if (!(error instanceof Refusal)) throw error;
        failed.push({ conversationId, reason: error.message });
      }
    }
    return c.json({ sent, failed });
  });

  // Gives the target chat its own upload entry under a new id, because downloads are served only
  // through the chat that an entry belongs to. Owner, sent mark and the bytes themselves are taken
  // over from the first entry, so the content isn't held twice.
  function copyFile(id: string, conversationId: string) {
    const upload = state.uploads.get(id) ?? refuse(404, 'That file is gone.');
    const attachment = { ...upload.attachment, id: newId() };
    state.uploads.set(attachment.id, { ...upload, attachment, conversationId });
    return attachment;
  }
};
