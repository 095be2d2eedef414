import type { SessionUser } from '@/core/records';

/**
 * A whole client without its screens, as on a phone of its own: fresh modules that talk to `address`. Only
 * whether the app is in front is played, because nothing in a test run can hide a window.
 */
export function openClient(address: string) {
  let front = true;
  const listeners = new Set<(front: boolean) => void>();
  const foreground = {
    inForeground: () => front,
    onForegroundChange(listener: (front: boolean) => void) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    untilForeground: () =>
      new Promise<void>((resolve) => {
        if (front) return resolve();
        const stop = foreground.onForegroundChange(() => {
          stop();
          resolve();
        });
      }),
  };
  Object.assign(globalThis, { location: { origin: address } });
  const client = {
    setFront(now: boolean) {
      front = now;
      for (const listener of [...listeners]) listener(now);
    },
  } as Client;
  jest.isolateModules(() => {
    jest.doMock('@/platform/foreground', () => foreground);
    Object.assign(client, {
      ...require('@/core/api'),
      ...require('@/core/api/auth'),
      ...require('@/core/http'),
      ...require('@/core/live/bus'),
      ...require('@/core/live/connection'),
      ...require('@/core/session'),
      ...require('@/core/storage'),
      ...require('@/core/stores/chats'),
      ...require('@/core/stores/history'),
      ...require('@/core/stores/outbox'),
      ...require('@/core/stores/receive'),
      ...require('@/core/device/push'),
      ...require('@/core/stores/account'),
      ...require('@/core/stores/constellations'),
      ...require('@/core/stores/cxPlace'),
      ...require('@/core/stores/phonePrefs'),
      ...require('@/core/stores/quietHours'),
      ...require('@/core/stores/social'),
      ...require('@/core/stores/refresh'),
    });
  });
  return client;
}

type Client = { setFront: (front: boolean) => void } & typeof import('@/core/api') &
  typeof import('@/core/api/auth') &
  typeof import('@/core/http') &
  typeof import('@/core/live/bus') &
  typeof import('@/core/live/connection') &
  typeof import('@/core/session') &
  typeof import('@/core/storage') &
  typeof import('@/core/stores/chats') &
  typeof import('@/core/stores/history') &
  typeof import('@/core/stores/outbox') &
  typeof import('@/core/stores/receive') &
  typeof import('@/core/device/push') &
  typeof import('@/core/stores/account') &
  typeof import('@/core/stores/constellations') &
  typeof import('@/core/stores/cxPlace') &
  typeof import('@/core/stores/phonePrefs') &
  typeof import('@/core/stores/quietHours') &
  typeof import('@/core/stores/social') &
  typeof import('@/core/stores/refresh');

/** A client in which that person of the service is signed in. */
export async function signIn(address: string, username: string) {
  const client = openClient(address);
  const { token, user } = await control<{ token: string; user: SessionUser }>(address, 'session', {
    username,
  });
  await client.startSession(token, user, false);
  return client;
}

/** Steers the service: see its controls. */
export async function control<T = null>(address: string, name: string, body?: object): Promise<T> {
  const reply = await fetch(`${address}/_controls/${name}`, {
    method: body ? 'POST' : 'GET',
    body: body && JSON.stringify(body),
    headers: { 'Content-Type': 'application/json' },
  });
  if (!reply.ok) throw new Error(`${name}: ${await reply.text()}`);
  return reply.status === 204 ? (null as T) : reply.json();
}

/** Waits until the check no longer fails. */
export async function eventually(check: () => void | Promise<void>, timeoutMs = 5000): Promise<void> {
  const end = Date.now() + timeoutMs;
  for (;;) {
    try {
      return await check();
    } catch (error) {
      if (Date.now() > end) throw error;
      await new Promise((resolve) => setTimeout(resolve, 10));
    }
  }
}
