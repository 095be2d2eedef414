/*
 * Lets managers of a constellation make, reset and delete bot keys, switch built-in tools on and
 * off, and remove live alerts. A key stands for a bot account that is an ordinary member with
 * roles, so making one adds an account, a place and a key together, and deleting one takes the bot
 * out through quit. Handlers go through manager or keyIn first, and keyIn also compares ranks.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import {
  API_KEY_ALLOWED_IPS_MAX,
  API_KEY_LIFETIMES,
  API_KEY_NAME_MAX,
  API_KEY_PREFIX,
  API_KEYS_PER_CONSTELLATION_MAX,
  BUILT_IN_TOOLS,
  isIntegrationScope,
  needsSetUp,
} from '@/rules/integrations';
import { checkPassword } from '../../people/guessing';
import { keepPassword } from '../../people/passwords';
import { newAccount } from '../../people/state';
import type { Family } from '../../server/frame';
import { done, fields, refuse, textOf, textsOf } from '../../server/http';
import { newId } from '../../server/ids';
import { rolesOf, topRole } from '../access';
import { managing } from '../managing';
import { mayJoin, quit } from '../members';
import { type Constellation, newPlace, type StoredRole } from '../state';

/**
 * How many characters from the start of a secret are kept on its key, so that people can tell keys
 * apart.
 */
const SHOWN = 8;

/**
 * 32 random bytes make 43 base64url characters after the prefix.
 */
const newSecret = () => API_KEY_PREFIX + randomBytes(32).toString('base64url');

/** The keys that bots come in with, our own tools, and the channels whose news are posted. */
export const integrations: Family = (app, service) => {
  const manager = (c: Context) => managing(c, service, 'manageConstellation');

  // Keys. Only how a secret begins is kept.

  app.get('/constellations/:cid/integrations', (c) => {
    const { cx } = manager(c);
    // The bot's account id stays on the server.
    return c.json({ keys: cx.keys.map(({ botId: _, ...key }) => key) });
  });

  app.post('/constellations/:cid/integrations/keys', async (c) => {
    const form = await fields(c);
    // The body is awaited before the rights are looked up, so no other request can run between
    // this check and the changes below.
    const { me, cx, changed } = manager(c);
    const name = textOf(form.name).trim();
    if (!name) refuse(400, 'Give the bot a name.');
    if (name.length > API_KEY_NAME_MAX) refuse(400, `Names can be at most ${API_KEY_NAME_MAX} characters.`);
    if (cx.keys.length >= API_KEYS_PER_CONSTELLATION_MAX) {
      refuse(409, `Up to ${API_KEYS_PER_CONSTELLATION_MAX} keys. Delete one first.`);
    }
    if (textsOf(form.allowedIps).length > API_KEY_ALLOWED_IPS_MAX) {
      refuse(400, `Up to ${API_KEY_ALLOWED_IPS_MAX} addresses.`);
    }
    if (!API_KEY_LIFETIMES.some(({ id }) => id === form.lifetime))
      refuse(400, 'Choose when it stops working.');
    for (const id of [...textsOf(form.postNebulaIds), ...textsOf(form.readNebulaIds)]) {
      const isText = cx.nebulas.some((nebula) => nebula.id === id && nebula.kind === 'text');
      if (!isText) refuse(404, 'One of those nebulas is gone.');
    }
    // Without a roleId the bot gets no roles of its own.
    const roleIds = typeof form.roleId === 'string' ? [roleFor(cx, me.id, form.roleId).id] : [];
    // Comes after the checks of the form, so a mistake there is told before a password is tried.
    checkPassword(service, me, form.password);

    const secret = newSecret();
    const bot = newAccount({
      username: `bot_${randomBytes(5).toString('hex')}`,
      displayName: name,
      password: keepPassword(newSecret()),
      program: 'bot',
    });
    // Must run before anything is stored: if it refuses, no account, place or key is left behind.
    mayJoin(cx, bot);
    service.state.accounts.set(bot.id, bot);
    cx.members.set(bot.id, newPlace(roleIds));
    // Membership is held on both sides, in cx.members and in the account's own list, and the two
    // must agree.
    bot.constellations.push(cx.id);
    const scopes = textsOf(form.scopes).filter(isIntegrationScope);
    const prefix = secret.slice(0, SHOWN);
    cx.keys.push({ id: newId(), name, prefix, lastUsedAt: null, scopes, botId: bot.id });
    changed();
    return c.json({ secret });
  });

  /** A bot gets no role that its maker couldn't give. */
  function roleFor(cx: Constellation, myId: string, roleId: string) {
    const role = cx.roles.find(({ id }) => id === roleId);
    // The owner's role, the one of kind 'member' and those that members pick themselves are ruled
    // out before ranks are compared.
    if (!role || role.kind === 'owner' || role.kind === 'member' || role.selfAssign) {
      return refuse(400, "A bot can't have that role.");
    }
    mayGive(cx, myId, role);
    return role;
  }

  function mayGive(cx: Constellation, myId: string, role: StoredRole) {
    // The owner may give any role that gets here. Others need a higher one: with a top position of
    // 3 they can give 2, but not 3.
    if (cx.ownerId !== myId && role.position >= topRole(cx, myId).position) {
      refuse(403, `${role.name} isn't below you.`);
    }
  }

  /** Whoever has a bot's key can do all that the bot can. */
  function keyIn(c: Context) {
    const { me, cx } = manager(c);
    const key = cx.keys.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'That key is gone.');
    // Checked against the roles that the bot has now, so a key slips out of a manager's reach once
    // its bot gets a role as high as theirs.
    for (const role of rolesOf(cx, key.botId)) if (role.kind !== 'member') mayGive(cx, me.id, role);
    return { me, cx, key };
  }

  app.post('/constellations/:cid/integrations/keys/:id/reset', async (c) => {
    const { password } = await fields(c);
    const { me, key } = keyIn(c);
    checkPassword(service, me, password);
    const secret = newSecret();
    // The key keeps its id, name, scopes and bot; only the shown beginning changes.
    key.prefix = secret.slice(0, SHOWN);
    return c.json({ secret });
  });

  app.delete('/constellations/:cid/integrations/keys/:id', (c) => {
    const { cx, key } = keyIn(c);
    cx.keys = cx.keys.filter((other) => other !== key);
    const bot = service.state.accounts.get(key.botId);
    // The bot may have left or been removed already, and then only the key goes.
    if (bot && cx.members.has(bot.id)) quit(service, cx, bot);
    return done(c);
  });

  // Our own tools

  app.get('/constellations/:cid/tools', (c) => c.json({ tools: Object.fromEntries(manager(c).cx.tools) }));

  app.put('/constellations/:cid/tools/:id', async (c) => {
    const enabled = (await fields(c)).enabled === true;
    const { cx } = manager(c);
    const tool = BUILT_IN_TOOLS.find(({ id }) => id === c.req.param('id'));
    if (!tool) return refuse(404, "We don't know that tool.");
    const state = cx.tools.get(tool.id);
    // Only switching on needs the set-up; switching off works at any time.
    if (enabled && needsSetUp(tool.id, state)) refuse(409, `Set ${tool.name} up first.`);
    // Later spreads win: a first switch starts with empty settings, a later one keeps those
    // stored, and enabled overrides the old value.
    cx.tools.set(tool.id, { settings: {}, ...state, enabled });
    return done(c);
  });

  // Live alerts

  app.get('/constellations/:cid/live-alerts', (c) => c.json(manager(c).cx.follows));

  app.delete('/constellations/:cid/live-alerts/:id', (c) => {
    const { follows } = manager(c).cx;
    // An id that isn't there changes nothing and is still answered as done.
    follows.alerts = follows.alerts.filter(({ id }) => id !== c.req.param('id'));
    return done(c);
  });
};
