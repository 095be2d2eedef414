/*
 * Starts the engine as a child process and trades framed messages with it. Its stdout brings
 * requests, which `take` cuts out of the stream. Those in `ANSWERS` are answered at once on a
 * fourth pipe, while `hearing` handles the others, and fetches and sockets report back later over
 * stdin through `tell`. The id that comes with a fetch or socket goes back with each of its
 * events, so that several can run at once.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import type { Writable } from 'node:stream';
import WebSocket from 'ws';
import { SERVER } from '../phone/bundle';
import { FILES } from './build';

/** The parent of an engine that runs the app: it's the network there, and knows languages as Android does. */

type Head = { kind: string; id: number };
type Asked = Head & { name: string };
type Fetched = Head & {
  url: string;
  init: { method: string; headers: [string, string][] };
  hasBody: boolean;
};
type Wired = Head & { url?: string; protocols?: string[]; type?: string; close?: number; reason?: string };

/**
 * The sizes count bytes, not characters: the head `{"a":1}` with the body `é` begins with `7 2`.
 */
const frame = (head: string, body: string) =>
  `${Buffer.byteLength(head)} ${Buffer.byteLength(body)}\n${head}${body}`;

const FORMS: Record<string, (text: string) => string> = {
  upper: (text) => text.toUpperCase(),
  lower: (text) => text.toLowerCase(),
  // Both texts come in one body, with a zero character between them.
  compare: (both) => String(new Intl.Collator().compare(...(both.split('\0') as [string, string]))),
  date: (ms) => new Date(Number(ms)).toLocaleDateString(),
  time: (ms) => new Date(Number(ms)).toLocaleTimeString(),
  dateTime: (ms) => new Date(Number(ms)).toLocaleString(),
};

type Format = Record<string, (...values: unknown[]) => unknown>;

function formatted(question: string) {
  const [kind, [locales, options] = [], method, values] = JSON.parse(question);
  if (method === 'getCanonicalLocales') return Intl.getCanonicalLocales(...values);
  const Made = Intl[kind as 'Collator'];
  if (method === 'supportedLocalesOf') return Made.supportedLocalesOf(...(values as [string]));
  // JSON has no undefined and sends null in its place, which `Intl` would refuse as locales.
  const format = new Made(locales ?? undefined, options ?? undefined) as unknown as Format;
  // `new` only tries whether the locales and options are accepted; if not, the constructor throws
  // and the error goes back.
  return method === 'new' ? null : format[method]?.(...values);
}

/** What the engine waits for. */
const ANSWERS: Record<string, (message: Asked, body: string) => string> = {
  // A name that isn't in `FORMS` is taken as a Unicode form, such as `NFC`.
  text: ({ name }, text) => FORMS[name]?.(text) ?? text.normalize(name),
  intl(_, question) {
    try {
      return JSON.stringify({ value: formatted(question) });
    } catch (error) {
      // An error is an answer too, since the engine is waiting for one.
      return JSON.stringify({ error: (error as Error).message });
    }
  },
};

/** One run of the app in an engine of its own. */
export class Engine {
  private child: ChildProcess;
  /**
   * Bytes that have come but don't make a whole message yet.
   */
  private held: Buffer = Buffer.alloc(0);
  private sockets = new Map<number, WebSocket>();
  private fetching = new Map<number, AbortController>();
  /**
   * There is room for one waiting `ask`: a second one before the first is done would take its
   * place, and the first would never resolve.
   */
  private done = (_: unknown) => {};
  private hearing: Record<string, (message: never, body: string) => void> = {
    log: (_, text) => console.log(text),
    error: (_, text) => console.log(`      ${text}`),
    fetch: (message, body) => this.fetch(message, body),
    cancel: ({ id }: Head) => this.fetching.get(id)?.abort(),
    socket: (message, body) => this.wire(message, body),
    done: (message) => this.done(message),
  };

  constructor(private address: string) {
    this.child = spawn(FILES.host, [FILES.standIns], { stdio: ['pipe', 'pipe', 'inherit', 'pipe'] });
    // It may be gone before the last word to it.
    for (const pipe of [this.child.stdin, this.child.stdio[3]]) pipe?.on('error', () => {});
    this.child.stdout?.on('data', (data) => this.take(data));
  }

  tell(kind: string, message: object = {}, body = '') {
    this.child.stdin?.write(frame(JSON.stringify({ ...message, kind }), body));
  }

  /** Waits until it's done there. */
  ask<Done>(kind: string, message?: object): Promise<Done> {
    this.tell(kind, message);
    return new Promise((resolve) => {
      this.done = resolve as (message: unknown) => void;
    });
  }

  close() {
    for (const socket of this.sockets.values()) socket.terminate();
    this.child.kill();
  }

  private take(data: Buffer) {
    this.held = this.held.length > 0 ? Buffer.concat([this.held, data]) : data;
    for (;;) {
      // A chunk can end anywhere, even within a character, and can hold several messages. So the
      // bytes are kept until a whole message is there, and the loop goes on until none is left.
      const line = this.held.indexOf('\n');
      if (line < 0) return;
      const [head = 0, body = 0] = this.held.toString('latin1', 0, line).split(' ').map(Number);
      const end = line + 1 + head + body;
      if (this.held.length < end) return;
      const message = JSON.parse(this.held.toString('utf8', line + 1, line + 1 + head));
      const text = this.held.toString('utf8', line + 1 + head, end);
      this.held = this.held.subarray(end);
      const answer = ANSWERS[message.kind];
      if (answer) (this.child.stdio[3] as Writable).write(frame('', answer(message, text)));
      else this.hearing[message.kind]?.(message as never, text);
    }
  }

  private async fetch({ id, url, init, hasBody }: Fetched, body: string) {
    const abort = new AbortController();
    this.fetching.set(id, abort);
    try {
      // The app was built with `SERVER` as its address, and this run's service stands at another.
      // Each character of the body stands for one byte, so `latin1` turns it back into the bytes
      // to send.
      const answer = await fetch(url.replace(SERVER, this.address), {
        ...init,
        body: hasBody ? Buffer.from(body, 'latin1') : undefined,
        signal: abort.signal,
      });
      const text = await answer.text();
      this.tell('fetched', { id, status: answer.status, headers: [...answer.headers] }, text);
    } catch (error) {
      // Status 0 says that no answer came, also after a `cancel`, which makes the fetch fail here.
      this.tell('fetched', { id, status: 0, headers: [], error: String(error) });
    }
    this.fetching.delete(id);
  }

  /**
   * One kind of message does three things: with a `url` it opens a socket, with a `close` code it
   * closes it, and otherwise it sends `data`.
   */
  private wire({ id, url, protocols, type, close, reason }: Wired, data: string) {
    const hear = (name: string, event: object = {}, body = '') =>
      this.tell('socket', { ...event, name, id }, body);
    if (url) {
      // Only the first `http` is replaced, so `https` becomes `wss`.
      const ws = (address: string) => address.replace('http', 'ws');
      const socket = new WebSocket(url.replace(ws(SERVER), ws(this.address)), protocols ?? []);
      this.sockets.set(id, socket);
      // A failed connection emits `error` and then `close`, and the app hears of the second. The
      // empty listener is needed, as Node throws an `error` that nobody listens to.
      socket
        .on('open', () => hear('websocketOpen', { protocol: socket.protocol }))
        .on('message', (data: Buffer, isBinary) =>
          hear(
            'websocketMessage',
            { type: isBinary ? 'binary' : 'text' },
            data.toString(isBinary ? 'base64' : 'utf8'),
          ),
        )
        .on('error', () => {})
        .on('close', (code, reason) => hear('websocketClosed', { code, reason: reason.toString() }));
      return;
    }
    const socket = this.sockets.get(id);
    if (close) socket?.close(close, reason);
    else socket?.send(type === 'binary' ? Buffer.from(data, 'base64') : data);
  }
}
