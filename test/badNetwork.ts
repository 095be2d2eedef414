import { createServer, request } from 'node:http';
import { type AddressInfo, connect, type Socket } from 'node:net';
import type { Duplex } from 'node:stream';
import { buffer } from 'node:stream/consumers';
import { wait } from '@/core/wait';

/** Shares of the calls that end badly. */
type Faults = {
  refused?: number;
  /** The service never hears of it. */
  callLost?: number;
  /** The service does what it was asked, and the client doesn't learn of it. */
  answerLost?: number;
  /** At most so long on each way; calls overtake each other. */
  delayMs?: number;
};

const PERFECT: Faults = {};

/** A way between one client and the service: as bad as asked for, and it can be cut or fall silent. */
export async function openNetwork(service: string, random: () => number) {
  const { hostname, port } = new URL(service);
  const open = new Set<Duplex>();
  const live = new Set<[Duplex, Socket]>();
  let faults = PERFECT;
  let silent = false;

  const hold = <T extends Duplex>(socket: T) => {
    open.add(socket);
    socket.on('error', () => {}).on('close', () => open.delete(socket));
    return socket;
  };
  const delay = () => wait(random() * (faults.delayMs ?? 0));

  const server = createServer(async (call, answer) => {
    const { refused = 0, callLost = 0, answerLost = 0 } = faults;
    const fate = random();
    const lose = () => call.socket.destroy();
    try {
      const body = await buffer(call);
      await delay();
      if (fate < refused) return answer.writeHead(500).end('{}');
      if (fate < refused + callLost) return lose();
      const { method, url: path, headers } = call;
      const passed = request({ hostname, port, method, path, headers }, async (reply) => {
        const text = await buffer(reply).catch(() => null);
        await delay();
        if (text === null || fate < refused + callLost + answerLost) return lose();
        answer.writeHead(reply.statusCode ?? 500, reply.headers).end(text);
      });
      passed.on('error', lose).end(body);
    } catch {
      lose();
    }
  });
  server.keepAliveTimeout = 0;
  server.on('connection', hold);

  server.on('upgrade', ({ method, url, rawHeaders }, client, head) => {
    const lines = [`${method} ${url} HTTP/1.1`];
    for (let i = 0; i < rawHeaders.length; i += 2) lines.push(`${rawHeaders[i]}: ${rawHeaders[i + 1]}`);
    const far = hold(connect(Number(port), hostname));
    const pair: [Duplex, Socket] = [client, far];
    live.add(pair);
    far.write(`${lines.join('\r\n')}\r\n\r\n`);
    far.write(head);
    // What is sent into silence is lost, though both ends believe that they are connected.
    far.on('data', (data) => silent || client.write(data));
    client.on('data', (data) => silent || far.write(data));
    for (const end of pair) {
      end.on('close', () => {
        live.delete(pair);
        for (const other of pair) other.destroy();
      });
    }
  });

  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));

  function cut() {
    for (const [client] of live) client.destroy();
    silent = false;
  }

  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    be(now: Faults) {
      faults = now;
    },
    /** Ends the realtime connection; the client connects again. */
    cut,
    /** The realtime connection dies without a word, and is found dead later. Calls still go through. */
    async fallSilent(ms: number) {
      silent = true;
      await wait(ms);
      cut();
    },
    /** Nothing gets through, as in a tunnel. */
    async beGone(ms: number) {
      const { port } = server.address() as AddressInfo;
      const closed = new Promise((done) => server.close(done));
      for (const socket of open) socket.destroy();
      await Promise.all([closed, wait(ms)]);
      await new Promise<void>((ready) => server.listen(port, '127.0.0.1', ready));
    },
    /** For good. */
    close() {
      server.close();
      for (const socket of open) socket.destroy();
    },
  };
}
