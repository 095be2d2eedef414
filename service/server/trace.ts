import type { HttpBindings } from '@hono/node-server';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { Context, MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { Service } from './frame';
import { tokenOf } from './http';
import { sleep, stamp } from './time';

export type Entry = {
  n: number;
  at: string;
  user: string | null;
  /** "EVENT" for what came over a socket, "PUSH" for what goes to a closed app; `path` is then its name. */
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  body: unknown;
  /** Null while the call waits for its answer. */
  status: number | null;
};

/** How the next calls to a path are answered. */
export type Plan = {
  method: string;
  path: string;
  times: number;
  status?: number;
  body?: unknown;
  delayMs?: number;
  hold?: string;
  /** The call runs first and only its answer is late: what it changed is live before the caller knows. */
  late?: boolean;
  /** The call runs, and the connection breaks before its answer. */
  lost?: boolean;
};

/** `*` stands for one segment of a path, `**` for all that follows. */
function matches(pattern: string, path: string) {
  const parts = path.split('/');
  const wanted = pattern.split('/');
  const open = wanted.at(-1) === '**';
  if (open ? parts.length < wanted.length - 1 : parts.length !== wanted.length) return false;
  return wanted.every((part, i) => part === '*' || (open && i === wanted.length - 1) || part === parts[i]);
}

function decoded(path: string) {
  try {
    return decodeURI(path);
  } catch {
    return path;
  }
}

async function bodyOf(c: Context) {
  if (!c.req.header('Content-Type')?.includes('json')) return null;
  const text = await c.req.text();
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** Without the beginning of an answer, browsers would send the call a second time by themselves. */
async function breakOff({ outgoing }: HttpBindings) {
  outgoing.writeHead(200, { 'Content-Length': 2 });
  await new Promise((sent) => outgoing.write(' ', sent));
  outgoing.destroy();
}

/** Writes down what clients ask, and answers as planned. */
export function newTrace({ state, live, rooms, pushes }: Service) {
  const entries: Entry[] = [];
  const plans: Plan[] = [];
  const held = new Map<string, (() => void)[]>();

  const note = (entry: Omit<Entry, 'n' | 'at'>) => {
    const noted: Entry = { n: entries.length, at: stamp(), ...entry };
    entries.push(noted);
    return noted;
  };
  const nameOf = (userId: string | undefined) => state.accounts.get(userId ?? '')?.username ?? null;

  const tell = (userId: string, method: string, path: string, body: unknown) =>
    note({ user: nameOf(userId), method, path, query: {}, headers: {}, body, status: null });

  live.onHeard(({ userId, event, payload }) => tell(userId, 'EVENT', event, payload ?? null));
  pushes.add(({ userId, data }) => tell(userId, 'PUSH', data.type ?? '', data));

  function take(method: string, path: string) {
    const plan = plans.find((one) => one.method === method && matches(one.path, path));
    if (plan && --plan.times <= 0) plans.splice(plans.indexOf(plan), 1);
    // A late one may be released before it comes to its wait.
    return plan && { ...plan, released: plan.hold && untilReleased(plan.hold) };
  }

  const untilReleased = (hold: string) =>
    new Promise<void>((go) => held.set(hold, [...(held.get(hold) ?? []), go]));

  async function wait({ delayMs = 0, released }: NonNullable<ReturnType<typeof take>>) {
    if (delayMs > 0) await sleep(delayMs);
    await released;
  }

  const middleware: MiddlewareHandler = async (c, next) => {
    if (c.req.path.startsWith('/_controls/')) return next();
    const entry = note({
      user: nameOf(state.sessions.get(tokenOf(c))?.userId),
      method: c.req.method,
      path: c.req.path,
      query: c.req.query(),
      headers: c.req.header(),
      body: await bodyOf(c),
      status: null,
    });
    const plan = take(c.req.method, decoded(c.req.path));
    if (plan && !plan.late) await wait(plan);
    if (plan?.status === undefined) {
      await next();
      if (plan?.late) await wait(plan);
      entry.status = c.res.status;
      if (plan?.lost) {
        await breakOff(c.env as HttpBindings);
        c.res = RESPONSE_ALREADY_SENT;
      }
      return;
    }
    entry.status = plan.status;
    return plan.body === undefined
      ? c.body(null, plan.status as ContentfulStatusCode)
      : c.json(plan.body, plan.status as ContentfulStatusCode);
  };

  // Media rooms are entered by a socket: "JOIN" with the path "/rooms/<room>".
  rooms.onKnock(async (room, userId) => {
    const path = `/rooms/${room}`;
    const entry = note({
      user: nameOf(userId),
      method: 'JOIN',
      path,
      query: {},
      headers: {},
      body: null,
      status: null,
    });
    const plan = take('JOIN', path);
    if (plan) await wait(plan);
    entry.status = plan?.status ?? 200;
    return plan?.status === undefined;
  });

  return {
    middleware,
    since: (n: number) => ({ entries: entries.slice(n), next: entries.length }),
    plan: (plan: Plan) => plans.push(plan),
    release(hold: string) {
      for (const go of held.get(hold) ?? []) go();
      held.delete(hold);
    },
  };
}
