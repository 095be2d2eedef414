import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import type { Server } from 'node:http';
import { connect } from 'node:net';
import { extname, join, normalize } from 'node:path';
import type { Hono } from 'hono';
import { sleep } from './time';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.css': 'text/css; charset=utf-8',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.ogg': 'audio/ogg',
};

const HASHED = /[.-][\da-f]{32}\.\w+$/;

/**
 * Serves the browser build beside the API, so that one address is the whole thing. `from` is the folder of a
 * finished build, or the http address of a live one (Metro), which is passed through.
 */
export function servePages(app: Hono, from: string | undefined) {
  if (!from) return;
  if (from.startsWith('http')) {
    app.all('*', async (c) => {
      const asked = await askLive(from, c.req.raw);
      if (!asked) return c.text(`The live build at ${from} doesn't answer.`, 502);
      const headers = new Headers(asked.headers);
      for (const name of ['content-encoding', 'content-length', 'transfer-encoding']) headers.delete(name);
      return new Response(asked.body, { status: asked.status, headers });
    });
    return;
  }
  if (!existsSync(join(from, 'index.html'))) {
    throw new Error(`There is no browser build in "${from}". \`npm start\` makes one.`);
  }
  app.get('*', async (c) => {
    const path = pathIn(c.req.url);
    const file = extname(path) ? path : '/index.html';
    const read = (name: string) => readFile(join(from, name)).catch(() => null);
    // The build has written smaller copies. Without them, or for an old browser, the service compresses by itself.
    const small = /\bbr\b/.test(c.req.header('accept-encoding') ?? '') ? await read(`${file}.br`) : null;
    const bytes = small ?? (await read(file));
    if (!bytes) return c.text('Not found', 404);
    return c.body(new Uint8Array(bytes), 200, {
      vary: 'accept-encoding',
      ...(small && { 'content-encoding': 'br' }),
      'content-type': TYPES[extname(file)] ?? 'application/octet-stream',
      // Built files carry a hash in their names; the page that names them is asked for each time.
      'cache-control': HASHED.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
    });
  });
}

/** Begins with "/" and has no ".." left, so it never leads out of a folder that it's joined to. */
function pathIn(url: string) {
  try {
    return normalize(decodeURIComponent(new URL(url).pathname));
  } catch {
    return '/';
  }
}

const START_MS = 60_000;

/** Whoever opens the page right after the start waits for the live build instead of reading an error. */
async function askLive(from: string, { method, headers, url, body }: Request) {
  const { pathname, search } = new URL(url);
  const sent = body && (await new Response(body).arrayBuffer());
  const end = Date.now() + START_MS;
  while (Date.now() < end) {
    try {
      return await fetch(from + pathname + search, {
        method,
        headers: {
          accept: headers.get('accept') ?? '*/*',
          'content-type': headers.get('content-type') ?? 'text/plain',
        },
        body: sent,
      });
    } catch {
      await sleep(250);
    }
  }
  return null;
}

/** Live reload speaks over sockets of its own (/hot, /message); they go to the live build as they are. */
export function passLiveReload(server: Server, from: string | undefined) {
  if (!from?.startsWith('http')) return;
  const { hostname, port } = new URL(from);
  server.on('upgrade', (request, socket, head) => {
    if (!/^\/(hot|message|expo-dev-plugins)/.test(request.url ?? '')) return;
    const live = connect(Number(port), hostname, () => {
      const headers = { ...request.headers, host: `${hostname}:${port}`, origin: from };
      const lines = Object.entries(headers).map(([name, value]) => `${name}: ${value}`);
      live.write(`GET ${request.url} HTTP/1.1\r\n${lines.join('\r\n')}\r\n\r\n`);
      live.write(head);
      live.pipe(socket).pipe(live);
    });
    const end = () => {
      live.destroy();
      socket.destroy();
    };
    live.on('error', end);
    socket.on('error', end);
  });
}
