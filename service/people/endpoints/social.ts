/*
 * Serves what friends see of each other outside their chats: glows, who is free to hang out,
 * birthdays and broadcasts, and a recap of one's year. Little of this is stored; glows and the
 * recap are worked out from the chat messages on each request, and a hang simply runs out by the
 * clock. Changes to a hang or to birthday sharing are written to the account first and then
 * announced to the person and their friends.
 */
import type { Message, SocialSnapshot, YearRecap } from '@/core/records';
import {
  dayIn,
  glowNow,
  HANG_MINUTES,
  isBirthdayOn,
  lightGlow,
  type StoredGlow,
  yearInGlowSeason,
} from '@/rules';
import { joinedIn } from '../../calls/access';
import { partnerOf } from '../../chats/access';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textsOf } from '../../server/http';
import { MINUTE, stamp } from '../../server/time';
import type { Account } from '../state';
import { friendsOf, peopleOf } from '../views';

/**
 * The highest counts first. Sorting is stable, so ties stay in the order in which they were first
 * counted: with a 2, b 5 and c 2, the top two are b and a.
 */
const top = (counts: Map<string, number>, number: number) =>
  [...counts].sort((a, b) => b[1] - a[1]).slice(0, number);

const count = (counts: Map<string, number>, key: string) => counts.set(key, (counts.get(key) ?? 0) + 1);

/** Friends who write each other day after day, who has time, and how the year went. */
export const social: Family = (app, service) => {
  const { state, live } = service;

  const myChats = (me: Account) => [...state.chats.values()].filter((chat) => chat.members.has(me.id));

  /** A day counts when both wrote on it. */
  function glow(messages: Message[]): StoredGlow {
    // Gathers who wrote on which day. A Map keeps the order of insertion, so days reach lightGlow
    // in the order the messages first bring them up.
    const writers = new Map<string, Set<string>>();
    for (const { createdAt, senderId } of messages) {
      const day = dayIn(createdAt);
      writers.set(day, (writers.get(day) ?? new Set()).add(senderId));
    }
    const unlit: StoredGlow = { level: 0, days: 0, best: 0, lastDay: '' };
    // A day with a single writer is passed over and leaves the glow as it was; lightGlow is told
    // just of the days that count.
    return [...writers].reduce((lit, [day, who]) => (who.size > 1 ? lightGlow(lit, day) : lit), unlit);
  }

  function glows(me: Account): SocialSnapshot['glows'] {
    // Compared with false itself, so a setting that was never made counts as on.
    if (me.settings.showGlows === false) return {};
    const found = myChats(me).flatMap((chat) => {
      const friend = partnerOf(service, chat, me)?.id;
      // The chat outlives a friendship, so being friends is checked here as well. Whatever has no
      // partner, or no glow as of today, is left out of the snapshot.
      const now = friend && me.friends.has(friend) && glowNow(glow(chat.messages), dayIn(Date.now()));
      return now ? [[friend, now] as const] : [];
    });
    return Object.fromEntries(found);
  }

  // A hang ends when its time passes, without anything clearing it, so a stored one may be long
  // over. Ask this before showing it.
  const isHanging = ({ hang }: Account) => !!hang && Date.parse(hang.until) > Date.now();
  const isInCall = ({ id }: Account) =>
    [...state.calls.values()].some(({ call }) => joinedIn(call).includes(id));

  app.get('/social', (c) => {
    const { me } = signedIn(c, service);
    const friends = friendsOf(service, me);
    // A friend shows as hanging while their time runs, they're in no call, and they chose me among
    // those they are free for. My own hang is shown even during a call.
    const snapshot: SocialSnapshot = {
      glows: glows(me),
      hanging: friends.flatMap((friend) =>
        friend.hang && isHanging(friend) && !isInCall(friend) && friend.hang.with.includes(me.id)
          ? [{ userId: friend.id, until: friend.hang.until }]
          : [],
      ),
      myHang: isHanging(me) ? me.hang : null,
      birthdays: friends
        .filter(({ birthday, shareBirthday }) => shareBirthday && isBirthdayOn(birthday, dayIn(Date.now())))
        .map(({ id }) => id),
      broadcasts: friends.flatMap(({ id, broadcast }) => (broadcast ? [{ userId: id, ...broadcast }] : [])),
      shareBirthday: me.shareBirthday,
    };
    return c.json(snapshot);
  });

  app.post('/social/hang', async (c) => {
    const { me } = signedIn(c, service);
    const { userIds } = await fields(c);
    // No list at all means every friend. A given list is cut down to friends, and an empty outcome
    // is refused, which also meets somebody who has no friends yet.
    const chosen =
      userIds === undefined ? [...me.friends] : textsOf(userIds).filter((id) => me.friends.has(id));
    if (chosen.length === 0) refuse(400, 'Pick a friend to hang out with.');
    me.hang = {
      until: stamp(Date.now() + HANG_MINUTES * MINUTE),
      with: chosen,
    };
    // Those who were chosen get the ping; the wider notice goes to all friends and to my own
    // devices, and names nobody.
    live.emit(me.hang.with, 'hang:ping', { userId: me.id, until: me.hang.until });
    live.emit([me.id, ...me.friends], 'social:changed');
    return c.json(me.hang);
  });

  app.delete('/social/hang', (c) => {
    const { me } = signedIn(c, service);
    me.hang = null;
    live.emit([me.id, ...me.friends], 'social:changed');
    return done(c);
  });

  app.put('/social/birthday', async (c) => {
    const { me } = signedIn(c, service);
    // Anything but a plain true turns sharing off.
    me.shareBirthday = (await fields(c)).share === true;
    live.emit([me.id, ...me.friends], 'social:changed');
    return c.json({});
  });

  app.get('/social/year', (c) => {
    const { me } = signedIn(c, service);
    const { year, soFar } = yearInGlowSeason(new Date());
    const [days, friends, groups, emoji] = [0, 1, 2, 3].map(() => new Map<string, number>()) as [
      Map<string, number>,
      Map<string, number>,
      Map<string, number>,
      Map<string, number>,
    ];
    let [messagesSent, photosSent, gifsSent, calls, callSeconds] = [0, 0, 0, 0, 0];
    let longestGlow: YearRecap['longestGlow'] = null;
    for (const chat of myChats(me)) {
      const partner = partnerOf(service, chat, me)?.id;
      // Stamps begin with the year, so comparing the text is enough.
      const ofYear = chat.messages.filter(({ createdAt }) => createdAt.startsWith(String(year)));
      for (const { senderId, createdAt, event, attachments, gif, reactions } of ofYear) {
        for (const reaction of reactions) if (reaction.userIds.includes(me.id)) count(emoji, reaction.emoji);
        // Calls count whoever started them, provided they lasted: one with no duration, or zero,
        // is left out.
        if (event?.type === 'call' && event.durationSec) {
          calls++;
          callSeconds += event.durationSec;
        }
        if (event || senderId !== me.id) continue;
        messagesSent++;
        photosSent += attachments.filter(({ kind }) => kind === 'image').length;
        if (gif) gifsSent++;
        count(days, dayIn(createdAt));
        // A chat with a partner counts for that friend, any other for its group name. Messages in
        // a group without a name still count in the totals and the busiest day.
        if (partner) count(friends, partner);
        else if (chat.name) count(groups, chat.name);
      }
      // Worked out from this year's messages alone, so a glow that began in December counts just
      // its days since New Year.
      const best = partner ? glow(ofYear).best : 0;
      // Strictly more is needed, so between equal glows the chat that came first stays, and a glow
      // of 0 is never the longest.
      if (partner && best > (longestGlow?.days ?? 0)) longestGlow = { userId: partner, days: best };
    }
    const [busiest] = top(days, 1);
    const [group] = top(groups, 1);
    const topFriends = top(friends, 3);
    // Minutes are rounded once, from the sum: three calls of 20 seconds make 1 minute, where
    // rounding each would make 0. Without any messages of mine, the busiest day and top group are
    // null.
    const recap: YearRecap = {
      year,
      soFar,
      messagesSent,
      busiestDay: busiest ? { day: busiest[0], messages: busiest[1] } : null,
      topFriends: topFriends.map(([userId, messages]) => ({ userId, messages })),
      people: peopleOf(
        service,
        [...topFriends.map(([id]) => id), ...(longestGlow ? [longestGlow.userId] : [])],
        me,
      ),
      topGroup: group ? { name: group[0] } : null,
      longestGlow,
      callMinutes: Math.round(callSeconds / 60),
      calls,
      photosSent,
      gifsSent,
      topEmoji: top(emoji, 5).map(([one, times]) => ({ emoji: one, count: times })),
    };
    return c.json(recap);
  });
};
