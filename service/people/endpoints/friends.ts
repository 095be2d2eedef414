/*
 * Serves friend lists, people search, requests, personal friend links, online alerts and blocks. A
 * pending request lives only in the asker's own `asked` set, so the incoming side is found by
 * looking through the other accounts. Handlers first resolve who is signed in, then the other
 * person, then check what is allowed, and only then change the sets. The rules and the two-sided
 * changes come from the friendships module, and `tellFriends` goes out after a change so that it
 * reports the new state.
 */
import type { Friend, FriendsLists } from '@/core/records';
import { FRIEND_LINK_DEAD } from '@/rules/friendLinks';
import { pushRequest } from '../../pushes/notices';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, isEmail, refuse, textOf } from '../../server/http';
import {
  befriend,
  befriendByLink,
  block,
  linkOwner,
  mayBefriend,
  mayChooseFriends,
  part,
  tellFriends,
} from '../friendships';
import { type Account, accountNamed, linkCode } from '../state';
import { account, friendsOf, peopleOf, personOf, presenceOf } from '../views';

/**
 * Friendship is tested before requests, so a leftover request can't hide it. If A has asked B, the
 * result is 'outgoing' for A looking at B and 'incoming' for B looking at A. When both have asked,
 * the viewer's own request wins.
 */
const relationship = (me: Account, other: Account) => {
  if (me.id === other.id) return 'self';
  if (me.friends.has(other.id)) return 'friends';
  if (me.asked.has(other.id)) return 'outgoing';
  return other.asked.has(me.id) ? 'incoming' : 'none';
};

export const friends: Family = (app, service) => {
  const { state } = service;
  // Accounts with `deleteAfter` set are left out, which keeps them from search and from incoming
  // requests. Each call walks all accounts again, so nothing here goes stale.
  const everybody = () => [...state.accounts.values()].filter(({ deleteAfter }) => !deleteAfter);

  app.get('/friends', (c) => {
    const { me } = signedIn(c, service);
    const lists: FriendsLists = {
      friends: friendsOf(service, me).map(
        (friend): Friend => ({
          ...personOf(friend, me),
          presence: presenceOf(service, friend),
          onlineAlert: me.onlineAlerts.has(friend.id),
        }),
      ),
      incoming: everybody()
        .filter((other) => other.asked.has(me.id))
        .map((other) => personOf(other)),
      outgoing: peopleOf(service, me.asked),
      blocked: peopleOf(service, me.blocked),
    };
    return c.json(lists);
  });

  app.get('/users/search', (c) => {
    const { me } = signedIn(c, service);
    const wanted = (c.req.query('q') ?? '').trim().replace(/^@/, '').toLowerCase();
    // Matching is by the start of the username, of a word in the display name, or of the whole
    // display name: "Ann Lee" is found by "lee" and by "ann l". A query under two characters gives
    // no results, because the slice then ends at 0; otherwise at most 20 come back. People who
    // blocked the searcher don't appear.
    const results = everybody()
      .filter((other) => other.id !== me.id && !other.blocked.has(me.id))
      .filter(({ username, displayName }) =>
        [username, ...displayName.split(' '), displayName].some((name) =>
          name.toLowerCase().startsWith(wanted),
        ),
      )
      .slice(0, wanted.length < 2 ? 0 : 20)
      .map((other) => ({ ...personOf(other, me), relationship: relationship(me, other) }));
    return c.json({ results });
  });

  app.post('/friends/requests', async (c) => {
    const { me } = signedIn(c, service);
    const other = accountNamed(state, textOf((await fields(c)).username).replace(/^@/, ''));
    mayBefriend(me, other);
    if (me.friends.has(other.id)) refuse(409, `You and ${other.displayName} are friends already.`);
    // Two people who ask each other become friends at once. This comes before the look at the
    // other's settings, so somebody who takes no requests can still be matched with a person they
    // asked themselves.
    if (other.asked.has(me.id)) {
      befriend(service, me, other);
      return c.json({ status: 'accepted' });
    }
    if (other.settings.friendRequests === 'nobody') {
      refuse(403, `${other.displayName} isn't taking friend requests.`);
    }
    me.asked.add(other.id);
    tellFriends(service, me, other);
    pushRequest(service, me, other);
    return c.json({ status: 'pending' });
  });

  app.post('/friends/requests/:id/accept', (c) => {
    const { me } = signedIn(c, service);
    const other = account(service, c.req.param('id'));
    mayBefriend(me, other);
    // Without a request from the other side, anybody could make themselves a friend by calling
    // this.
    if (!other.asked.has(me.id)) refuse(404, 'That friend request is gone.');
    befriend(service, me, other);
    return done(c);
  });

  app.delete('/friends/requests/:id', (c) => {
    const { me } = signedIn(c, service);
    const other = account(service, c.req.param('id'));
    // Clearing both directions lets the same route withdraw one's own request and decline somebody
    // else's.
    me.asked.delete(other.id);
    other.asked.delete(me.id);
    tellFriends(service, me, other);
    return done(c);
  });

  app.post('/friends/invite', async (c) => {
    const { me } = signedIn(c, service);
    const email = textOf((await fields(c)).email).trim();
    if (!isEmail(email)) refuse(400, "That e-mail address doesn't look right.");
    service.send({ to: email, text: `${me.displayName} invites you to Quivel: /i/${me.link.code}` });
    return done(c);
  });

  // Friend links

  const ownerOf = (code: string, me?: Account) =>
    linkOwner(service, code, me) ?? refuse(404, FRIEND_LINK_DEAD);

  app.get('/friends/link', (c) => c.json(signedIn(c, service).me.link));

  app.post('/friends/link/reset', (c) => {
    const { me } = signedIn(c, service);
    // Code and count are replaced together, so the new link starts at 0 joined.
    me.link = { code: linkCode(me.username), joined: 0 };
    service.live.emit([me.id], 'account:changed');
    return c.json(me.link);
  });

  app.get('/friends/link/:code', (c) => {
    const { me } = signedIn(c, service);
    const owner = ownerOf(c.req.param('code'), me);
    return c.json({ user: personOf(owner), relationship: relationship(me, owner) });
  });

  app.post('/friends/link/:code/accept', (c) => {
    const { me } = signedIn(c, service);
    const owner = ownerOf(c.req.param('code'), me);
    mayChooseFriends(me);
    mayBefriend(me, owner);
    // Opening the link again as a friend changes nothing and still succeeds.
    if (!me.friends.has(owner.id)) befriendByLink(service, owner, me, 'friend:linked');
    return c.json({});
  });

  // Nobody has to be signed in here, so `ownerOf` gets no viewer and only the display name is
  // given out.
  app.get('/i/:code/info', (c) => c.json({ displayName: ownerOf(c.req.param('code')).displayName }));

  // One friend

  app.put('/friends/:id/online-alert', async (c) => {
    const { me } = signedIn(c, service);
    const { on } = await fields(c);
    const { id } = account(service, c.req.param('id'));
    // Switching an alert on needs a friendship, but switching it off doesn't, so one left over
    // from an ended friendship can still be removed.
    if (on === true && !me.friends.has(id)) refuse(403, "You aren't friends.");
    if (on === true) {
      me.onlineAlerts.add(id);
      // Mode 'none' would silence the alert just chosen. It moves to 'selected', while 'all' and
      // 'selected' stay as they are; the answer carries the mode so the client can follow.
      if (me.settings.onlineAlertsMode === 'none') me.settings.onlineAlertsMode = 'selected';
    } else me.onlineAlerts.delete(id);
    tellFriends(service, me);
    return c.json({ mode: me.settings.onlineAlertsMode });
  });

  app.delete('/friends/:id', (c) => {
    const { me } = signedIn(c, service);
    mayChooseFriends(me);
    const other = account(service, c.req.param('id'));
    part(me, other);
    tellFriends(service, me, other);
    return done(c);
  });

  app.post('/blocks/:id', (c) => {
    const { me } = signedIn(c, service);
    const other = account(service, c.req.param('id'));
    if (other.id === me.id) refuse(400, "That's you!");
    block(service, me, other);
    return done(c);
  });

  app.delete('/blocks/:id', (c) => {
    const { me } = signedIn(c, service);
    // The id is used without looking up the account, so a block can be lifted even if that account
    // can't be found.
    me.blocked.delete(c.req.param('id'));
    tellFriends(service, me);
    return done(c);
  });
};
