/*
 * Serves profiles as a given viewer may see them, and lets people change their status, settings,
 * profile, pictures and nicknames for others. Reads of profiles, mutuals and activity go through
 * `looking`, which has `profileFor` work out the visible parts, so the handlers only pass on what
 * it left in. Changes are written to the account first and announced afterwards, to the person
 * alone or to friends as well. A job that runs every second clears status texts whose time is up.
 */
import type { Context } from 'hono';
import type { ProfileView } from '@/core/records';
import {
  BIO_MAX,
  cleanNickname,
  displayNameProblem,
  isObject,
  isOneOf,
  isTimeZone,
  nicknameProblem,
  STATUS_TEXT_MAX,
} from '@/rules';
import { cleanPronouns } from '@/rules/profiles';
import { isStatusClearAfter, statusClearEndsAt } from '@/rules/statusClear';
import { tellChats } from '../../chats/writing';
import { rolesOf } from '../../constellations/access';
import { badgeOf } from '../../constellations/views';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { sendPicture, takePicture } from '../../server/pictures';
import { stamp } from '../../server/time';
import { cleanBoard, profileFor } from '../profileParts';
import type { Account } from '../state';
import { account, peopleOf, personOf, presenceOf, tellPresence } from '../views';

/**
 * These are the audiences a profile part can have; other values in a request are skipped.
 */
const PARTS = ['everyone', 'friends', 'only_me'] as const;

/** What each setting may be; all others are switches. */
const CHOICES: Partial<Record<string, readonly string[]>> = {
  friendRequests: ['everyone', 'nobody'],
  onlineAlertsMode: ['all', 'selected', 'none'],
};

export const profiles: Family = (app, service) => {
  const { state, live } = service;

  // Friends hear of it as well as the person's own clients, since they see the same name and
  // pictures.
  const tell = (me: Account) => live.emit([me.id, ...me.friends], 'profile:changed', { userId: me.id });

  /** Whose profile, and as whom it is looked at. */
  function looking(c: Context) {
    const { me } = signedIn(c, service);
    // `/users/me/profile` has no `:id`, so the fallback makes it one's own profile.
    const id = c.req.param('id') ?? 'me';
    const owner = id === 'me' ? me : account(service, id);
    const shown = profileFor(service, me, owner, c.req.query('as'));
    // A profile hidden from this viewer is answered as not found, which doesn't reveal that the
    // account exists.
    if (shown.viewer === 'nobody') refuse(404, "We couldn't find that person.");
    return { me, owner, shown };
  }

  const profile = (c: Context) => {
    const { me, owner, shown } = looking(c);
    const { viewer, mutuals } = shown;
    const nickname = me.nicknames.get(owner.id);
    // `realName` is only filled when the viewer has given the owner a nickname. Someone looking as
    // 'everyone' gets no presence, and `boardSource` and `privacy` are added only for the viewer
    // 'me', so previewing one's own profile as somebody else leaves them out.
    const view: ProfileView = {
      ...personOf(owner, me),
      realName: nickname ? owner.displayName : null,
      pronouns: owner.pronouns,
      bio: owner.bio,
      header: owner.header && { version: owner.header.version, focus: 50 },
      counts: {
        mutualFriends: mutuals?.friends.length ?? 0,
        mutualConstellations: mutuals?.constellations.length ?? 0,
      },
      board: shown.board,
      activityShown: !!shown.activity,
      gamesShown: !!shown.games,
      steamUrl: shown.steamUrl,
      joinedAt: owner.createdAt,
      presence: viewer === 'everyone' ? null : presenceOf(service, owner),
      ...(viewer === 'me' && { boardSource: owner.board, privacy: owner.privacy }),
    };
    return c.json(view);
  };

  app.get('/users/me/status', (c) => c.json(signedIn(c, service).me.status));

  app.patch('/users/me/status', async (c) => {
    const { me } = signedIn(c, service);
    const { status, statusText, statusClearAfter, timeZone } = await fields(c);
    if (status === 'online' || status === 'away' || status === 'dnd' || status === 'invisible') {
      // Going invisible looks like leaving, so it counts as being last seen now. Sending
      // 'invisible' again doesn't move that time.
      if (status === 'invisible' && me.status.status !== status) me.lastSeenAt = stamp();
      me.status = { ...me.status, status };
    }
    // Leaving `statusText` out keeps the current text, while an empty one clears it.
    if (statusText !== undefined) {
      const text = textOf(statusText).trim();
      if (text.length > STATUS_TEXT_MAX)
        refuse(400, `Statuses can be at most ${STATUS_TEXT_MAX} characters.`);
      // Only a text with a valid choice gets an end; null means it stays until changed. An unknown
      // time zone counts as UTC.
      const endsAt =
        text && isStatusClearAfter(statusClearAfter)
          ? statusClearEndsAt(statusClearAfter, Date.now(), isTimeZone(timeZone) ? timeZone : 'UTC')
          : null;
      me.status = {
        ...me.status,
        statusText: text || null,
        statusTextEndsAt: endsAt === null ? null : stamp(endsAt),
      };
    }
    tellPresence(service, me);
    return c.json(me.status);
  });

  service.everySecond(() => {
    for (const one of state.accounts.values()) {
      const { statusTextEndsAt } = one.status;
      // Texts without an end are skipped, and so are those still running. Clearing also removes
      // the end, so each expiry is told once.
      if (!statusTextEndsAt || Date.parse(statusTextEndsAt) > Date.now()) continue;
      one.status = { ...one.status, statusText: null, statusTextEndsAt: null };
      tellPresence(service, one);
    }
  });

  app.get('/users/me/settings', (c) => c.json(signedIn(c, service).me.settings));

  app.patch('/users/me/settings', async (c) => {
    const { me } = signedIn(c, service);
    // Names that aren't among the account's settings are dropped silently, so a client can't add
    // new ones.
    const known = Object.entries(await fields(c)).filter(([name]) => Object.hasOwn(me.settings, name));
    // All values are checked before any is written. With `friendRequests` 'nobody' and
    // `readReceipts` 'yes', the second isn't a boolean, so neither is changed.
    const fits = known.every(([name, value]) =>
      CHOICES[name] ? isOneOf(CHOICES[name], value) : typeof value === 'boolean',
    );
    if (!fits) refuse(400, "That setting can't be changed like this.");
    // The old value has to be taken now, because the next line overwrites the settings in place.
    const { readReceipts } = me.settings;
    Object.assign(me.settings, Object.fromEntries(known));
    live.emit([me.id], 'account:changed');
    // Read receipts also affect what friends see in their chats, so they are told too, but only if
    // the value changed.
    if (me.settings.readReceipts !== readReceipts) tellChats(service, [me.id, ...me.friends]);
    return c.json(me.settings);
  });

  app.get('/users/me/profile', profile);

  app.patch('/users/me/profile', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    // A missing name falls back to the present one, so the check below also passes over it
    // unchanged.
    const displayName = textOf(form.displayName ?? me.displayName).trim();
    const problem = displayNameProblem(displayName);
    if (problem) refuse(400, problem);
    // Leaving the bio out keeps it, and one that is blank after trimming becomes null.
    const bio = form.bio === undefined ? me.bio : textOf(form.bio).trim() || null;
    if (bio && bio.length > BIO_MAX) refuse(400, `Bios can be at most ${BIO_MAX} characters.`);
    Object.assign(me, { displayName, bio });
    if (form.pronouns !== undefined) me.pronouns = cleanPronouns(textOf(form.pronouns));
    if (Array.isArray(form.board)) me.board = cleanBoard(form.board);
    if (isObject(form.privacy)) {
      // Only these three parts are copied, so other keys in the request never reach the account.
      for (const part of ['board', 'activity', 'mutuals'] as const) {
        const choice = form.privacy[part];
        if (isOneOf(PARTS, choice)) me.privacy[part] = choice;
      }
    }
    tell(me);
    return c.json({});
  });

  // The kind is both the end of the path and the field on the account, so one loop gives avatar
  // and header the same pair of routes.
  for (const kind of ['avatar', 'header'] as const) {
    app.put(`/users/me/${kind}`, async (c) => {
      const { me } = signedIn(c, service);
      me[kind] = await takePicture(c);
      tell(me);
      return c.json({ version: me[kind]?.version });
    });
    app.delete(`/users/me/${kind}`, (c) => {
      const { me } = signedIn(c, service);
      me[kind] = null;
      tell(me);
      return done(c);
    });
  }

  app.get('/avatars/:id/:version', (c) => {
    signedIn(c, service);
    return sendPicture(c, account(service, c.req.param('id')).avatar, c.req.param('version'));
  });

  app.get('/headers/:id/:version', (c) => {
    signedIn(c, service);
    return sendPicture(c, account(service, c.req.param('id')).header, c.req.param('version'));
  });

  app.get('/users/:id/profile', profile);

  app.put('/users/:id/nickname', async (c) => {
    const { me } = signedIn(c, service);
    const other = account(service, c.req.param('id'));
    const nickname = cleanNickname(textOf((await fields(c)).nickname));
    const problem = nicknameProblem(nickname);
    if (problem) refuse(400, problem);
    // An empty nickname takes the old one away.
    if (nickname) me.nicknames.set(other.id, nickname);
    else me.nicknames.delete(other.id);
    // Only the person who chose the nickname sees it, so the other one isn't told.
    live.emit([me.id], 'profile:changed', { userId: other.id });
    return c.json({});
  });

  app.get('/users/:id/mutuals', (c) => {
    const { me, owner, shown } = looking(c);
    const { friends = [], constellations = [] } = shown.mutuals ?? {};
    // When mutuals are withheld, both lists are empty and `shown` is false, which differs from
    // having none in common. The roles listed are the owner's, without the plain 'member' one.
    return c.json({
      shown: !!shown.mutuals,
      friends: peopleOf(service, friends, me),
      constellations: constellations.map((cx) => ({
        ...badgeOf(cx),
        roles: rolesOf(cx, owner.id)
          .filter(({ kind }) => kind !== 'member')
          .map(({ name }) => name),
      })),
    });
  });

  app.get('/users/:id/activity', (c) => {
    const { activity } = looking(c).shown;
    return c.json({ shown: !!activity, items: activity ?? [] });
  });
};
