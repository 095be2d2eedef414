import type { Context } from 'hono';
import type { Permission } from '@/rules/constellations';
import { joinedIn } from '../calls/access';
import { expel } from '../calls/course';
import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import { inside, may, outranks, seatMembers } from './access';
import { tellMembers } from './nebulas';
import type { Constellation } from './state';
import { detailOf } from './views';

/**
 * For every change of a constellation: who makes it, if one of these rights is theirs. What `changed` returns tells all
 * members and answers with the constellation as it is then.
 */
export function managing(c: Context, service: Service, ...permissions: Permission[]) {
  const { me, cx } = inside(c, service);
  if (!permissions.some((permission) => may(cx, me.id, permission))) {
    refuse(403, `You can't do that in ${cx.name}.`);
  }
  const changed = () => {
    seatMembers(service, cx);
    showUnseatedOut(service, cx);
    tellMembers(service, cx);
    return c.json({ constellation: detailOf(service, cx, me) });
  };
  return { me, cx, changed };
}

/**
 * The same, for what is done to a member: nobody acts on those of their own rank or above. Some of it, owners may do to
 * themselves.
 */
export function managingMember(
  c: Context,
  service: Service,
  permission: Permission,
  { userId = c.req.param('userId') ?? '', orOwner = false } = {},
) {
  const { me, cx, changed } = managing(c, service, permission);
  const other = service.state.accounts.get(userId);
  const place = cx.members.get(userId);
  if (!other || !place) return refuse(404, "They aren't in this constellation.");
  const isOwnersOwn = orOwner && userId === me.id && userId === cx.ownerId;
  if (!isOwnersOwn && !outranks(cx, me.id, userId)) {
    refuse(403, "You can't do that to somebody of your rank or above.");
  }
  return { me, cx, changed, other, place };
}

/** Whoever doesn't see a voice nebula any more isn't heard there either. */
function showUnseatedOut(service: Service, cx: Constellation) {
  for (const open of service.state.calls.values()) {
    if (open.chat.constellationId !== cx.id) continue;
    for (const id of joinedIn(open.call)) {
      const person = service.state.accounts.get(id);
      if (person && !open.chat.members.has(id)) expel(service, open, person);
    }
  }
}
