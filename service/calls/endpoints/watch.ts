/*
 * Lets the people in a call start, steer, stop and react to one shared video. Each handler first
 * finds the call that the asker has joined, then, where needed, the running video and the right to
 * steer it. Changes to a video go through `setWatch`, which numbers the new state, tells everybody
 * who has joined and plans the video's end if its length is known. Stopping only clears the state,
 * and reactions are passed on without being kept.
 */
import type { Context } from 'hono';
import type { WatchState } from '@/core/records';
import {
  canControlWatch,
  cutText,
  defaultWatchTitle,
  isOneOf,
  isWatchReaction,
  WATCH_KICK_FEATURE,
  WATCH_MAX_SEC,
  WATCH_SITES_FEATURE,
  WATCH_SKIP_SEC,
  watchLinkFrom,
} from '@/rules';
import { note } from '../../chats/writing';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { newId } from '../../server/ids';
import { joinedHere, joinedIn } from '../access';
import { secondOf, setWatch, watchReply } from '../sharedVideo';
import { videoBehind } from '../videos';

const STEPS = ['play', 'pause', 'seek', 'back', 'forward'] as const;

const controlOf = (value: unknown) => (value === 'starter' ? 'starter' : 'everyone');

/** Watching one video together in a call: the service keeps the clock, the players follow it. */
export const watch: Family = (app, service) => {
  const { live } = service;

  function watching(c: Context) {
    const { me, open } = joinedHere(c, service);
    const state = open.watch ?? refuse(404, 'Nobody is watching anything here.');
    return { me, open, state };
  }

  function steering(c: Context) {
    const found = watching(c);
    if (!canControlWatch(found.state, found.me.id)) {
      refuse(403, 'Only the person who started the video can do that.');
    }
    return found;
  }

  /** Anybody in the call may start a video; a running one is changed and stopped by who may steer it. */
  const choosing = (c: Context) => (joinedHere(c, service).open.watch ? steering(c) : joinedHere(c, service));

  const linkIn = (text: string) =>
    watchLinkFrom(text) ??
    refuse(400, "That link doesn't lead to a video from YouTube, Twitch, Vimeo, Dailymotion or Kick.");

  app.get('/calls/watch/preview', (c) => {
    signedIn(c, service);
    const link = linkIn(c.req.query('link') ?? '');
    const { title, channel } = videoBehind(link);
    const thumbnailUrl = `/watch/player/pictures/${encodeURIComponent(title)}`;
    return c.json({ title, channel, thumbnailUrl });
  });

  app.get('/calls/:id/watch', (c) => c.json(watchReply(joinedHere(c, service).open)));

  app.post('/calls/:id/watch', async (c) => {
    const form = await fields(c);
    const { me, open } = choosing(c);
    const link = linkIn(textOf(form.link));
    const { site, videoId, live: isLive, start } = link;
    const state: WatchState = {
      callId: open.call.id,
      site,
      videoId,
      live: isLive,
      ...videoBehind(link),
      startedBy: me.id,
      control: open.watch?.control ?? controlOf(form.control),
      playing: true,
      position: start,
      at: Date.now(),
      last: { userId: me.id, action: open.watch ? 'change' : 'start' },
      seq: 0,
    };
    // Has to come before `setWatch`, which fills `open.watch`: only the first video gets a line in
    // the chat, not one that replaces a running video.
    if (!open.watch) note(service, open.chat, me, { type: 'watch', title: state.title });
    // The start is given again as a patch, because `setWatch` would otherwise reckon the position
    // from the clock.
    setWatch(service, open, state, { position: start });
    const needed = site === 'youtube' ? null : site === 'kick' ? WATCH_KICK_FEATURE : WATCH_SITES_FEATURE;
    const inCall = joinedIn(open.call);
    // One connected device without the feature is enough, even if its owner has another that can
    // play the video. YouTube needs no feature, so the answer is false there.
    const someoneNeedsUpdate = live
      .connections()
      .some(
        ({ session, features }) => needed && inCall.includes(session.userId) && !features.includes(needed),
      );
    return c.json({ ...watchReply(open), someoneNeedsUpdate });
  });

  app.post('/calls/:id/watch/control', async (c) => {
    // The body is read before the video is looked up: others may change it during that wait, and a
    // state fetched earlier would overwrite their change.
    const { action, to } = await fields(c);
    const { me, open, state } = steering(c);
    const now = secondOf(state);
    const end = state.durationSec ?? WATCH_MAX_SEC;
    // Moves that name no position go on from where the video stands, which `setWatch` works out.
    // In a video of 754 seconds, seeking to 900 lands on 754, seeking to something that isn't a
    // number lands on 0, and playing at 754 starts over from 0.
    const moves: Record<(typeof STEPS)[number], Partial<WatchState>> = {
      play: { playing: true, ...(now >= end && { position: 0 }) },
      pause: { playing: false },
      seek: { position: Math.min(Math.max(Number(to) || 0, 0), end) },
      back: { position: Math.max(now - WATCH_SKIP_SEC, 0) },
      forward: { position: Math.min(now + WATCH_SKIP_SEC, end) },
    };
    if (!isOneOf(STEPS, action)) return refuse(400, "Players can't do that.");
    setWatch(service, open, state, { ...moves[action], last: { userId: me.id, action } });
    return c.json(watchReply(open));
  });

  app.post('/calls/:id/watch/settings', async (c) => {
    const { control } = await fields(c);
    const { me, open, state } = watching(c);
    // Stricter than steering: even while everyone may control the video, only its starter decides
    // who may.
    if (state.startedBy !== me.id) refuse(403, 'Only the person who started the video can do that.');
    setWatch(service, open, state, {
      control: controlOf(control),
      last: { userId: me.id, action: 'control' },
    });
    return c.json(watchReply(open));
  });

  app.delete('/calls/:id/watch', (c) => {
    const { open } = choosing(c);
    // The timer for the video's end may still be pending, but it finds no state with its number
    // and does nothing. `open.seq` isn't reset, so a later video can't be mistaken for this one
    // either.
    open.watch = null;
    live.emit(joinedIn(open.call), 'watch:updated', watchReply(open));
    return c.json(watchReply(open));
  });

  // What a player found out about a video that we knew little of
  app.post('/calls/:id/watch/report', async (c) => {
    const { videoId, durationSec, title } = await fields(c);
    const { open, state } = watching(c);
    const length = Number(durationSec);
    // The first usable length wins, as `durationSec` is no longer null after it. A late report
    // about the previous video, a live stream or a length that isn't a positive number is passed
    // over without an error. Taking the length over through `setWatch` also plans the end of a
    // playing video.
    if (videoId === state.videoId && state.durationSec === null && !state.live && length > 0) {
      const isUnnamed = state.title === defaultWatchTitle(state.site);
      setWatch(service, open, state, {
        durationSec: Math.min(length, WATCH_MAX_SEC),
        ...(isUnnamed && textOf(title) && { title: cutText(textOf(title), 120) }),
      });
    }
    return done(c);
  });

  app.post('/calls/:id/watch/react', async (c) => {
    const { reaction } = await fields(c);
    const { me, open } = watching(c);
    if (!isWatchReaction(reaction)) refuse(400, "Fireflies don't come in that shape.");
    live.emit(joinedIn(open.call), 'watch:reaction', {
      callId: open.call.id,
      userId: me.id,
      reaction,
      id: newId(),
    });
    return done(c);
  });
};
