/*
 * Creates, orders, changes and deletes the roles of a constellation. A higher position outranks a
 * lower one, and isBelow and permissionsIn keep callers from touching roles at or above their own
 * or from changing rights that they lack. The routes do their checks before they write to the
 * shared constellation. After that, changed() makes the answer, and all but the reordering leave a
 * log entry.
 */
import type { Context } from 'hono';
import type { Role } from '@/core/constellationRecords';
import { cleanGroupName, isOneOf, ROLE_COLOR_CHOICES } from '@/rules';
import { CUSTOM_ROLES_MAX, isPermission, type Permission, ROLE_NAME_MAX } from '@/rules/constellations';
import type { Account } from '../../people/state';
import type { Family } from '../../server/frame';
import { fields, refuse, textOf, textsOf } from '../../server/http';
import { newId } from '../../server/ids';
import { permissionsOf, topRole } from '../access';
import { managing } from '../managing';
import { writeLog } from '../moderationLog';
import type { Constellation, StoredRole } from '../state';

/** What the roles of a constellation are, and which outranks which. */
export const roles: Family = (app, service) => {
  // The owner may touch each role but the owner's; anybody else needs a top role strictly higher,
  // so a role at their own rank is out of reach.
  const isBelow = (cx: Constellation, me: Account, { kind, position }: StoredRole) =>
    kind !== 'owner' && (cx.ownerId === me.id || position < topRole(cx, me.id).position);

  // Finds the role of the path and refuses unless it is below the caller, so the routes that use
  // it needn't check the rank again.
  function changing(c: Context) {
    const found = managing(c, service, 'manageRoles');
    const role = found.cx.roles.find(({ id }) => id === c.req.param('rid'));
    if (!role) return refuse(404, 'That role is gone.');
    if (!isBelow(found.cx, found.me, role)) refuse(403, `${role.name} isn't below you.`);
    return { ...found, role };
  }

  /** Nobody gives or takes a right that they don't have. Others stay as they are. */
  function permissionsIn(cx: Constellation, me: Account, wanted: unknown, before: Permission[]) {
    // Ids that aren't permissions drop out without an error.
    const after = textsOf(wanted).filter((id): id is Permission => isPermission(id));
    const mine = permissionsOf(cx, me.id);
    // Only what differs between the two lists counts. With a and b before and b and c wanted, a
    // and c have to be rights of the caller, while b may stay even if they lack it.
    const changed = [...before, ...after].filter((id) => before.includes(id) !== after.includes(id));
    if (changed.some((id) => !mine.includes(id))) refuse(403, 'You can only hand out rights that you have.');
    return after;
  }

  function nameIn(form: Record<string, unknown>) {
    const name = cleanGroupName(textOf(form.name));
    if (!name) return refuse(400, 'Give the role a name.');
    if (name.length > ROLE_NAME_MAX) refuse(400, `Role names can be at most ${ROLE_NAME_MAX} characters.`);
    return name;
  }

  // A missing or unknown color isn't an error; the one before stays.
  const colorIn = (color: unknown, before: Role['color']) =>
    isOneOf(ROLE_COLOR_CHOICES, color) ? color : before;

  app.post('/constellations/:cid/roles', async (c) => {
    const form = await fields(c);
    const { me, cx, changed } = managing(c, service, 'manageRoles');
    if (cx.roles.filter(({ kind }) => kind === 'custom').length >= CUSTOM_ROLES_MAX) {
      refuse(409, `Up to ${CUSTOM_ROLES_MAX} roles of your own.`);
    }
    // The new role goes right above the members' role. With members at 0, moderators at 1, admins
    // at 2 and the owner at 3, it gets 1 and the others move up to 2, 3 and 4.
    const lowest = cx.roles.find(({ kind }) => kind === 'member')?.position ?? 0;
    if (topRole(cx, me.id).position <= lowest) refuse(403, 'A new role would stand above you.');
    const role: StoredRole = {
      id: newId(),
      name: nameIn(form),
      kind: 'custom',
      color: colorIn(form.color, 'green'),
      permissions: permissionsIn(cx, me, form.permissions, []),
      position: lowest + 1,
      selfAssign: false,
      mentionable: false,
    };
    // Runs only after the role is built, because nameIn and permissionsIn can still refuse, and
    // the positions must not have moved by then.
    for (const other of cx.roles) if (other.position > lowest) other.position++;
    cx.roles.push(role);
    writeLog(cx, 'role_created', me, null, { name: role.name });
    return changed();
  });

  app.put('/constellations/:cid/roles/order', async (c) => {
    // An id given twice would claim two places, so duplicates go first. Ids of roles that are gone
    // are skipped below.
    const ids = [...new Set(textsOf((await fields(c)).ids))];
    const { me, cx, changed } = managing(c, service, 'manageRoles');
    const ranked = ids.flatMap((id) => cx.roles.find((role) => role.id === id) ?? []);
    // One role that is out of reach refuses the whole order. The members' role can't be moved at
    // all, which keeps it in its place.
    if (ranked.some((role) => role.kind === 'member' || !isBelow(cx, me, role))) {
      refuse(403, 'You can only move roles below your own.');
    }
    // They share out the places that they have now.
    const places = ranked.map(({ position }) => position).sort((a, b) => b - a);
    // The first id gets the highest of these places. Roles named in the order x, y, z with
    // positions 2, 5 and 3 end up at 5, 3 and 2, and roles that weren't named don't move.
    ranked.forEach((role, at) => {
      role.position = places[at] ?? role.position;
    });
    return changed();
  });

  app.patch('/constellations/:cid/roles/:rid', async (c) => {
    const form = await fields(c);
    const { me, cx, role, changed } = changing(c);
    const isEverybodys = role.kind === 'member';
    // The new values are all worked out before any is assigned, so a refused name or right leaves
    // the role as it was. Fields that the form leaves out keep their value. For the members' role
    // the color and mentionable are fixed, but name and rights can change.
    Object.assign(role, {
      name: 'name' in form ? nameIn(form) : role.name,
      permissions:
        'permissions' in form ? permissionsIn(cx, me, form.permissions, role.permissions) : role.permissions,
      color: isEverybodys ? role.color : colorIn(form.color, role.color),
      mentionable:
        isEverybodys || typeof form.mentionable !== 'boolean' ? role.mentionable : form.mentionable,
    });
    writeLog(cx, 'role_changed', me, null, { name: role.name });
    return changed();
  });

  app.delete('/constellations/:cid/roles/:rid', (c) => {
    const { me, cx, role, changed } = changing(c);
    if (role.kind !== 'custom') refuse(400, `${role.name} is always there.`);
    // Members, nebulas, categories and onboarding answers hold role ids of their own, so each list
    // has to lose this one. The positions keep a gap, which does no harm as only their order is
    // compared here.
    const others = (ids: string[]) => ids.filter((id) => id !== role.id);
    cx.roles = cx.roles.filter((other) => other !== role);
    for (const place of cx.members.values()) place.roleIds = others(place.roleIds);
    // What only this role saw doesn't open to everybody.
    for (const gate of [...cx.nebulas, ...cx.categories]) gate.roleIds = others(gate.roleIds);
    for (const answer of cx.onboarding.questions.flatMap(({ answers }) => answers)) {
      answer.roleIds = others(answer.roleIds);
    }
    writeLog(cx, 'role_deleted', me, null, { name: role.name });
    return changed();
  });
};
