/*
 * Changes what a constellation shows of itself, hands it to a new owner, or ends it. Each route
 * gets the caller and the constellation from managing, which is asked for the right
 * 'manageConstellation'; transfer and deletion go through owned, which also demands the owner.
 * Changes are made straight on the shared constellation object, and the members are told
 * afterwards through live events. The code counts on refuse ending the request, since the lines
 * after it would otherwise run.
 */
import type { Context } from 'hono';
import { ACCENT_THEME, CONSTELLATION_COLORS, type ConstellationAccent, isOneOf } from '@/rules';
import { CONSTELLATIONS_OWNED_MAX } from '@/rules/constellations';
import type { Family } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { takePicture } from '../../server/pictures';
import { aboutIn } from '../about';
import { managing } from '../managing';
import { dissolve } from '../members';
import { writeLog } from '../moderationLog';
import { tellMembers } from '../nebulas';
import type { Constellation } from '../state';

/**
 * Object.keys is typed as plain strings, so the cast gives the accents their type back.
 */
const ACCENTS = Object.keys(ACCENT_THEME) as ConstellationAccent[];

/** What a constellation shows of itself, whose it is, and its end. */
export const overview: Family = (app, service) => {
  const { state, live } = service;

  /** Lists, pins and cards show some of it, too. */
  const tellLists = (cx: Constellation) => live.emit(cx.members.keys(), 'constellations:changed');

  function tellIcon(cx: Constellation) {
    tellLists(cx);
    tellMembers(service, cx);
  }

  app.patch('/constellations/:cid', async (c) => {
    const form = await fields(c);
    const { me, cx, changed } = managing(c, service, 'manageConstellation');
    const { color } = form;
    // A form with a color changes the color alone; its other fields are ignored.
    if (color === undefined) {
      const about = aboutIn(form);
      // Compared before Object.assign overwrites the old visibility, or no change would ever be
      // logged.
      if (about.visibility !== cx.visibility) writeLog(cx, 'visibility_changed', me);
      Object.assign(cx, about);
    } else {
      if (!isOneOf(CONSTELLATION_COLORS, color)) return refuse(400, "We don't know that color.");
      cx.color = color;
      // An accent that already goes with the new color stays. Otherwise the first accent whose
      // legacy color matches is taken, and with no match the old accent is kept.
      if (ACCENT_THEME[cx.accent].legacy !== color) {
        cx.accent = ACCENTS.find((accent) => ACCENT_THEME[accent].legacy === color) ?? cx.accent;
      }
    }
    tellLists(cx);
    return changed();
  });

  app.put('/constellations/:cid/icon', async (c) => {
    const { cx } = managing(c, service, 'manageConstellation');
    // The right is checked first, so nobody without it gets as far as having a picture taken in.
    cx.icon = await takePicture(c);
    tellIcon(cx);
    return c.json({ iconVersion: cx.icon.version });
  });

  app.delete('/constellations/:cid/icon', (c) => {
    const { cx } = managing(c, service, 'manageConstellation');
    cx.icon = null;
    tellIcon(cx);
    return done(c);
  });

  // What only the owner does

  function owned(c: Context) {
    const found = managing(c, service, 'manageConstellation');
    if (found.cx.ownerId !== found.me.id) refuse(403, `Only the Owner can do that in ${found.cx.name}.`);
    return found;
  }

  app.post('/constellations/:cid/transfer', async (c) => {
    const { userId } = await fields(c);
    const { me, cx, changed } = owned(c);
    const heir = state.accounts.get(textOf(userId));
    // Handing it to oneself, to an unknown account or to somebody who isn't a member gets the same
    // answer.
    if (!heir || heir.id === me.id || !cx.members.has(heir.id)) {
      return refuse(404, "They aren't in this constellation.");
    }
    if (heir.program) refuse(400, `A bot can't own ${cx.name}.`);
    const theirs = [...state.constellations.values()].filter(({ ownerId }) => ownerId === heir.id);
    if (theirs.length >= CONSTELLATIONS_OWNED_MAX) {
      refuse(409, `They own ${CONSTELLATIONS_OWNED_MAX} constellations already.`);
    }
    const admin = cx.roles.find(({ kind }) => kind === 'admin');
    const mine = cx.members.get(me.id);
    // The old owner keeps the admin role, and the Set keeps it from being listed twice if they had
    // it before.
    if (admin && mine) mine.roleIds = [...new Set([...mine.roleIds, admin.id])];
    cx.ownerId = heir.id;
    // Nobody could end it any more.
    cx.timeouts.delete(heir.id);
    writeLog(cx, 'ownership_transferred', me, heir);
    tellLists(cx);
    return changed();
  });

  app.delete('/constellations/:cid', async (c) => {
    const { name } = await fields(c);
    const { cx } = owned(c);
    // Compared without trimming or changing case, so " Yard" doesn't end "Yard".
    if (name !== cx.name) refuse(400, 'Type its name exactly as it is.');
    dissolve(service, cx);
    return done(c);
  });
};
