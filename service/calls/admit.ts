import type { Context } from 'hono';
import { roomAccess } from '../rooms/access';
import { type Service, signedIn } from '../server/frame';
import { enter } from './course';
import type { OpenCall } from './state';

/** Lets somebody into a call, on the device that asks for it. */
export async function admit(c: Context, service: Service, open: OpenCall) {
  const { me, session } = signedIn(c, service);
  enter(service, open, me);
  open.sessions.set(me.id, session.id);
  service.rooms.expect(open.call.id, me.id);
  return c.json({ ...(await roomAccess(c, me, open.call.id)), call: open.call });
}
