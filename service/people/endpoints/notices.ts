/*
 * Hands people their notices and the current announcement, takes replies and reports, and prints
 * errors that clients send. Seeing a notice or replying to it removes it from the account's list.
 * A report is resolved to the account it is about, directly or through a message, and may block
 * that person in the same request.
 */
import { isOneOf, TEAM_REPLY_MAX } from '@/rules';
import { chatOf, messageAnywhere } from '../../chats/access';
import { tellChats } from '../../chats/writing';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { block } from '../friendships';
import { account } from '../views';

const REASONS = ['harassment', 'spam', 'hate', 'sexual', 'violence', 'self_harm', 'other'] as const;
const DETAILS_MAX = 1000;

/** What goes between the people and the team behind the service: notices, reports and errors. */
export const notices: Family = (app, service) => {
  const { state } = service;

  app.get('/notices', (c) => {
    const { me } = signedIn(c, service);
    return c.json({ notices: me.notices, announcement: state.announcement });
  });

  app.post('/notices/:id/seen', (c) => {
    const { me } = signedIn(c, service);
    me.notices = me.notices.filter(({ id }) => id !== c.req.param('id'));
    return done(c);
  });

  app.post('/notices/:id/reply', async (c) => {
    const { me } = signedIn(c, service);
    const body = textOf((await fields(c)).body).trim();
    const notice = me.notices.find(({ id }) => id === c.req.param('id'));
    // `refuse` doesn't return, so `notice` is known to exist below. A missing notice and one that
    // takes no replies get the same answer.
    if (!notice?.allowReply) refuse(404, "You can't reply to this anymore.");
    if (!body || body.length > TEAM_REPLY_MAX) {
      refuse(400, `Replies need 1 to ${TEAM_REPLY_MAX} characters.`);
    }
    // Removing the notice means it can be answered only once.
    me.notices = me.notices.filter((one) => one !== notice);
    return done(c);
  });

  app.post('/reports', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    if (!isOneOf(REASONS, form.reason)) refuse(400, 'Pick a reason.');
    if (textOf(form.details).length > DETAILS_MAX)
      refuse(400, `Details can have at most ${DETAILS_MAX} characters.`);
    // A `userId` wins if given. Otherwise the report names a message, found through a chat looked
    // up for the reporter, and its sender is the one reported.
    const reported = form.userId
      ? account(service, textOf(form.userId))
      : account(
          service,
          messageAnywhere(chatOf(service, textOf(form.conversationId), me).chat, textOf(form.messageId))
            .senderId,
        );
    if (reported.id === me.id) refuse(400, "You can't report yourself.");
    // This comes after the check for oneself, so nobody ends up blocking themselves through a
    // report.
    if (form.block === true) {
      block(service, me, reported);
      tellChats(service, [me.id]);
    }
    return done(c);
  });

  app.post('/errors', async (c) => {
    const { message, where } = await fields(c);
    // No sign-in is asked for, so a client that fails before signing in can report it too.
    service.print(`A client failed in ${textOf(where) || 'an unknown place'}: ${textOf(message)}`);
    return done(c);
  });
};
