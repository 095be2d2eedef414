import type { Server as HttpServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createAdaptorServer } from '@hono/node-server';
import { type Context, Hono } from 'hono';
import { compress } from 'hono/compress';
import { cors } from 'hono/cors';
import { listeners } from '@/core/listeners';
import { families } from './families';
import { startRooms } from './rooms/rooms';
import { addControls } from './server/controls';
import type { Service } from './server/frame';
import { gate } from './server/gate';
import { answerRefusal } from './server/http';
import { startLive } from './server/live';
import { nulls } from './server/nulls';
import { passLiveReload, servePages } from './server/pages';
import { defaults, type Settings } from './server/settings';
import { newState } from './server/state';
import { newTrace } from './server/trace';
import { seedWorld } from './world';

export type Options = Partial<Settings> & {
  /** 0 takes a free port. */
  port?: number;
  host?: string;
  /** Lets anybody who reaches the service steer it: for tests only. */
  controls?: boolean;
  quiet?: boolean;
  /** The browser build: its folder, or the address of a development server. */
  pages?: string;
};

/** What the error overlay of a live build asks of it. */
const OVERLAY = /^\/(symbolicate|open-stack-frame)$/;

/** Pages and their files carry no version; calls do, but for a few that pictures and players make. */
const opensPage = (c: Context) =>
  OVERLAY.test(c.req.path) ||
  (c.req.method === 'GET' &&
    !c.req.header('X-Quivel-Version') &&
    !/^\/(_controls|media|outside|watch\/player)/.test(c.req.path) &&
    (!!c.req.header('Accept')?.includes('text/html') || /\.\w+$/.test(c.req.path)));

export async function startService({
  port = 0,
  host = '127.0.0.1',
  controls = false,
  quiet = true,
  pages,
  ...settings
}: Options = {}) {
  const app = new Hono();
  const server = createAdaptorServer(app) as HttpServer;
  // An idle connection closed just as a client takes it up again would look like a lost network.
  server.keepAliveTimeout = 0;
  const state = newState();
  const current: Settings = { ...defaults, ...settings };
  const chores: (() => void)[] = [];
  const timers = new Set<ReturnType<typeof setTimeout>>();
  const service: Service = {
    state,
    settings: current,
    live: startLive(server, state, current),
    rooms: startRooms(server, current),
    pushes: listeners(),
    send(letter) {
      state.letters.push(letter);
      service.print(`To ${letter.to}: ${letter.text}`);
    },
    print(text) {
      if (!quiet) console.log(text);
    },
    everySecond: (work) => chores.push(work),
    after(ms, work) {
      const timer = setTimeout(() => {
        timers.delete(timer);
        work();
      }, ms);
      timers.add(timer);
    },
  };
  seedWorld(service);

  app.use(
    cors({
      origin: '*',
      allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
      allowHeaders: [
        'Authorization',
        'Content-Type',
        'X-Quivel-Version',
        'X-Quivel-Platform',
        'X-Quivel-Features',
      ],
      maxAge: 600,
    }),
  );
  app.use(compress());
  const site = new Hono();
  servePages(site, pages);
  passLiveReload(server, pages);
  if (pages) service.rooms.prepare();
  // Screens share their addresses with calls ("/friends"), so what a browser opens as a page goes first.
  app.use((c, next) => (pages && opensPage(c) ? Promise.resolve(site.fetch(c.req.raw)) : next()));
  // On its way back to the page, a browser would show the call's answer instead, had it kept that.
  app.use(async (c, next) => {
    await next();
    if (c.res.headers.get('Content-Type')?.startsWith('application/json'))
      c.header('Cache-Control', 'no-store');
  });
  if (controls) {
    const trace = newTrace(service);
    app.use(trace.middleware);
    addControls(app, service, trace);
  }
  app.use(gate(service));
  app.use(nulls(current));
  app.onError((error, c) => answerRefusal(c, error));
  for (const family of families) family(app, service);
  app.notFound((c) =>
    pages && c.req.method === 'GET' && !c.req.header('X-Quivel-Version')
      ? site.fetch(c.req.raw)
      : c.json({ error: 'not_found', message: 'There is nothing here.' }, 404),
  );

  await new Promise<void>((ready, failed) => {
    server.once('error', failed);
    server.listen(port, host, ready);
  });
  const clock = setInterval(() => {
    for (const work of chores) work();
  }, 1000);
  const reached = host === '0.0.0.0' ? '127.0.0.1' : host;
  const address = `http://${reached}:${(server.address() as AddressInfo).port}`;
  return {
    address,
    state,
    routes: app.routes,
    async close() {
      clearInterval(clock);
      service.rooms.close();
      await service.live.close();
      server.closeAllConnections();
      // Last: whoever loses their connection is still waited for.
      for (const timer of timers) clearTimeout(timer);
    },
  };
}
