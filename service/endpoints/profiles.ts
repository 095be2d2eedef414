/*
 * Serves profiles, statuses, settings, pictures and nicknames, and tells other people's clients
 * when something they show has changed. Reads of a profile go through looking, which settles who
 * owns it and in which role it is viewed, and sees then decides part by part what that role gets.
 * Writes change the signed-in account in place and afterwards emit an event or pass the account to
 * tellPresence. A repeating sweep clears status texts whose time is up.
 */
import type { Context } from 'hono';
import type { BoardTile, ProfilePart, ProfileView, StoredTile } from '@/core/records';
import {
  BIO_MAX,
  cleanNickname,
  displayNameProblem,
  isStatusClearAfter,
  isTimeZone,
  nicknameProblem,
  STATUS_TEXT_MAX,
  statusClearEndsAt,
} from '@/rules';
import { rolesOf } from '../constellations';
import { badgeOf, mutualConstellations } from '../constellationViews';
import { done, type Family, fields, refuse, signedIn, textOf } from '../frame';
import { account, peopleOf, personOf, presenceOf, tellPresence } from '../people';
import type { Account } from '../state';
import { stamp } from '../time';
import { sendPicture, takePicture } from './pictures';

type Viewer = 'me' | 'friend' | 'everyone';

/**
 * The owner passes whatever the part is set to. A part set to 'friends' opens only for a friend,
 * and a value other than 'friends' or 'everyone' leaves it to the owner alone.
 */
const sees = (part: ProfilePart, viewer: Viewer) =>
  viewer === 'me' || part === 'everyone' || (part === 'friends' && viewer === 'friend');

export const profiles: Family = (app, service) => {
  const { state, live } = service;

  // The event carries just the id, so receivers must load the profile again to see what changed.
  // The account itself is among them, which keeps its own other clients up to date.
  const tell = (me: Account) => live.emit([me.id, ...me.friends], 'profile:changed', { userId: me.id });

  // Returns a list so that flatMap can drop a tile: a constellation that is gone, or that the
  // owner has left since pinning it, yields nothing. The stored tile holds only an id; name,
  // member count and joined are worked out afresh for each viewer.
  function shown(tile: StoredTile, owner: Account, me: Account): BoardTile[] {
    if (tile.kind !== 'constellation') return [tile];
    const cx = state.constellations.get(tile.constellationId);
    if (!cx?.members.has(owner.id)) return [];
    const { visibility, members } = cx;
    const about = { ...badgeOf(cx), memberCount: members.size, visibility, joined: members.has(me.id) };
    return [{ kind: 'constellation', constellation: about }];
  }

  const mutualFriends = (a: Account, b: Account) => [...a.friends].filter((id) => b.friends.has(id));

  /** Whose profile, and as whom it is looked at. */
  function looking(c: Context) {
    const { me } = signedIn(c, service);
    const id = c.req.param('id') ?? 'me';
    const owner = id === 'me' ? me : account(service, id);
    // Someone the owner has blocked gets a 404, as if there were no such person. Every route that
    // goes through looking inherits this check.
    if (owner.blocked.has(me.id)) refuse(404, "We couldn't find that person.");
    const as = c.req.query('as');
    // The as parameter counts only on one's own profile, where it previews what others see. With
    // as=friend the owner becomes 'friend' and loses boardSource and privacy from the answer; on
    // somebody else's profile the same parameter is ignored and friendship decides.
    const viewer: Viewer =
      owner !== me
        ? owner.friends.has(me.id)
          ? 'friend'
          : 'everyone'
        : as === 'friend' || as === 'everyone'
          ? as
          : 'me';
    return { me, owner, viewer };
  }

  // Shared by two routes. The one for /users/me/profile has no id parameter, so looking falls back
  // to 'me'.
  const profile = (c: Context) => {
    const { me, owner, viewer } = looking(c);
    const nickname = me.nicknames.get(owner.id);
    const view: ProfileView = {
      ...personOf(owner, me),
      realName: nickname ? owner.displayName : null,
      pronouns: owner.pronouns,
      bio: owner.bio,
      header: owner.header && { version: owner.header.version, focus: 50 },
      counts: {
        mutualFriends: owner === me ? 0 : mutualFriends(me, owner).length,
        mutualConstellations: owner === me ? 0 : mutualConstellations(service, me, owner).length,
      },
      board: sees(owner.privacy.board, viewer) ? owner.board.flatMap((tile) => shown(tile, owner, me)) : [],
      activityShown: sees(owner.privacy.activity, viewer),
      gamesShown: false,
      steamUrl: null,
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
      me.status = { ...me.status, status };
    }
    // Leaving statusText out keeps the present text and its end time; sending a blank one clears
    // both.
    if (statusText !== undefined) {
      const text = textOf(statusText).trim();
      if (text.length > STATUS_TEXT_MAX)
        refuse(400, `Statuses can be at most ${STATUS_TEXT_MAX} characters.`);
      // A text without a recognised clearing choice stays until it is changed. An unknown time
      // zone counts as UTC.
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

  // The status route only stores the end time; this sweep is what removes the text once that
  // moment has passed, and it tells others just for the accounts it changed.
  service.everySecond(() => {
    for (const one of state.accounts.values()) {
      const { statusTextEndsAt } = one.status;
      if (!statusTextEndsAt || Date.parse(statusTextEndsAt) > Date.now()) continue;
      one.status = { ...one.status, statusText: null, statusTextEndsAt: null };
      tellPresence(service, one);
    }
  });

  app.get('/users/me/settings', (c) => c.json(signedIn(c, service).me.settings));

  app.patch('/users/me/settings', async (c) => {
    const { me } = signedIn(c, service);
    // Unknown names and values of another type are dropped silently, and the rest is still saved.
    // A string sent for a boolean setting changes nothing, for example.
    const known = Object.entries(await fields(c)).filter(
      ([name, value]) =>
        Object.hasOwn(me.settings, name) &&
        typeof value === typeof me.settings[name as keyof typeof me.settings],
    );
    Object.assign(me.settings, Object.fromEntries(known));
    return c.json(me.settings);
  });

  app.get('/users/me/profile', profile);

  app.patch('/users/me/profile', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    // A missing name falls back to the current one, so a form that changes only the bio passes the
    // same check.
    const displayName = textOf(form.displayName ?? me.displayName).trim();
    const problem = displayNameProblem(displayName);
    if (problem) refuse(400, problem);
    const bio = form.bio === undefined ? me.bio : textOf(form.bio).trim() || null;
    if (bio && bio.length > BIO_MAX) refuse(400, `Bios can be at most ${BIO_MAX} characters.`);
    // Assigned only after both checks, so a refused bio doesn't leave a new name behind.
    Object.assign(me, { displayName, bio });
    if (form.pronouns !== undefined) me.pronouns = textOf(form.pronouns).trim() || null;
    if (Array.isArray(form.board)) me.board = form.board.slice(0, 6);
    if (typeof form.privacy === 'object') me.privacy = { ...me.privacy, ...form.privacy };
    tell(me);
    return c.json({});
  });

  for (const kind of ['avatar', 'header'] as const) {
    app.put(`/users/me/${kind}`, async (c) => {
      const { me } = signedIn(c, service);
      // Set only once the picture has been taken in; if takePicture throws, the old one stays and
      // nobody is told.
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
    // A nickname that is empty after cleaning removes the stored one.
    if (nickname) me.nicknames.set(other.id, nickname);
    else me.nicknames.delete(other.id);
    // Goes to the caller alone, because a nickname is kept on the caller's account and the other
    // person's profile hasn't changed.
    live.emit([me.id], 'profile:changed', { userId: other.id });
    return c.json({});
  });

  app.get('/users/:id/mutuals', (c) => {
    const { me, owner, viewer } = looking(c);
    const isShown = sees(owner.privacy.mutuals, viewer);
    // Hidden mutuals come back as empty lists with shown set to false, not as an error, so the
    // client can tell "hidden" from "none".
    return c.json({
      shown: isShown,
      friends: isShown ? peopleOf(service, mutualFriends(me, owner), me) : [],
      constellations: isShown
        ? mutualConstellations(service, me, owner).map((cx) => ({
            ...badgeOf(cx),
            roles: rolesOf(cx, owner.id)
              .filter(({ kind }) => kind !== 'member')
              .map(({ name }) => name),
          }))
        : [],
    });
  });

  app.get('/users/:id/activity', (c) => {
    const { owner, viewer } = looking(c);
    return c.json({ shown: sees(owner.privacy.activity, viewer), items: [] });
  });
};
