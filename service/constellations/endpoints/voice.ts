/*
 * Lets people into the call of a voice nebula and lets moderators mute them or put them out.
 * Joining takes the call that is running or opens one, and admit makes the answer. Both moderator
 * routes start with moderated, which checks place and rights and hands back a ready log function.
 * At the end two hooks are set on rooms, so that mutes and sharing there follow the state kept
 * here.
 */
import type { Context } from 'hono';
import { VOICE_NEBULA_MAX } from '@/rules/constellations';
import { callIn, joinedIn } from '../../calls/access';
import { admit } from '../../calls/admit';
import { openCall, showOut } from '../../calls/course';
import { mayWrite } from '../../chats/access';
import type { Family } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { insideNebula, nebulaOfChat } from '../access';
import { managingMember } from '../managing';
import { writeLog } from '../moderationLog';
import { isVoiceMuted, setVoiceMute, tellVoice } from '../voice';

/** Voice nebulas: calls that people drop into, and what moderators do there. */
export const voice: Family = (app, service) => {
  const { state, rooms } = service;

  function voiceNebula(c: Context) {
    const found = insideNebula(c, service);
    if (found.nebula.kind !== 'voice') refuse(400, "That isn't a voice nebula.");
    return found;
  }

  app.post('/constellations/:cid/nebulas/:nid/voice', async (c) => {
    const { me, nebula, chat } = voiceNebula(c);
    // Checked before openCall, or somebody who may not write could still start a call.
    mayWrite(service, chat, me);
    const open = callIn(service, chat) ?? openCall(service, chat, me, false);
    // The caller doesn't count against the limit, so somebody who is already in can join again
    // while it is full, and only newcomers are turned away.
    const others = joinedIn(open.call).filter((id) => id !== me.id);
    if (others.length >= VOICE_NEBULA_MAX) refuse(409, `${nebula.name} is full.`);
    return admit(c, service, open);
  });

  /** Somebody whom this moderator may quieten there. */
  async function moderated(c: Context) {
    // Only a real true mutes; anything else unmutes. The disconnect route doesn't use it.
    const { userId, muted } = await fields(c);
    const { me, cx, nebula, chat } = voiceNebula(c);
    const { other } = managingMember(c, service, 'muteVoice', { userId: textOf(userId) });
    // Handed out as a function so that each route logs only once it knows that its action goes
    // ahead.
    const log = (action: string) => writeLog(cx, action, me, other, { nebula: nebula.name }, nebula.id);
    return { cx, nebula, chat, person: other, muted: muted === true, log };
  }

  app.post('/constellations/:cid/nebulas/:nid/voice/mute', async (c) => {
    const { cx, nebula, chat, person, muted, log } = await moderated(c);
    setVoiceMute(cx, nebula, person.id, muted);
    log(muted ? 'voice_muted' : 'voice_unmuted');
    tellVoice(service, chat);
    return done(c);
  });

  app.post('/constellations/:cid/nebulas/:nid/voice/disconnect', async (c) => {
    const { chat, person, log } = await moderated(c);
    const open = callIn(service, chat);
    // Checked before the log is written, so nobody is logged as put out when they had already
    // left.
    if (!open || !joinedIn(open.call).includes(person.id))
      return refuse(409, "They aren't in voice any more.");
    log('voice_disconnected');
    showOut(service, open, person);
    return done(c);
  });

  // Looks the mute up each time it is asked, so there is no second copy to keep in step. A room
  // without a call, or with a call that belongs to no nebula, hushes nobody.
  rooms.hush((room, userId) => {
    const open = state.calls.get(room);
    const place = open && nebulaOfChat(state, open.chat);
    return !!place && isVoiceMuted(place.cx, place.nebula, userId);
  });
  rooms.onSharing((room) => {
    const open = state.calls.get(room);
    if (open) tellVoice(service, open.chat);
  });
};
