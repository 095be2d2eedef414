import type { Context, Hono } from 'hono';
import type { listeners } from '@/core/listeners';
import type { Account, Session } from '../people/state';
import type { Rooms } from '../rooms/rooms';
import { refuse, tokenOf } from './http';
import type { Live } from './live';
import type { Settings } from './settings';
import type { Letter, State } from './state';
import { stamp } from './time';

/** What a phone gets while its app may be closed: texts only. */
type Pushed = { userId: string; data: Record<string, string> };

export type Service = {
  state: State;
  settings: Settings;
  live: Live;
  rooms: Rooms;
  /** Stands for what wakes phones whose app is closed: the controls tell what they would get. */
  pushes: ReturnType<typeof listeners<[Pushed]>>;
  print: (text: string) => void;
  /** Stands for mail and text messages: printed, and kept for the controls. */
  send: (letter: Letter) => void;
  everySecond: (work: () => void) => void;
  /** Once, unless the service closes before. */
  after: (ms: number, work: () => void) => void;
};

/** One family of endpoints: it adds its routes to the app. */
export type Family = (app: Hono, service: Service) => void;

/** Who is asking. Every call that needs a token begins with this; without a live one it ends here. */
export function signedIn(c: Context, { state }: Service): { me: Account; session: Session } {
  const session = state.sessions.get(tokenOf(c));
  const me = session && state.accounts.get(session.userId);
  if (!session || !me) refuse(401, 'Please log in again.');
  session.lastUsedAt = stamp();
  session.appVersion = c.req.header('X-Quivel-Version') ?? session.appVersion;
  return { me, session };
}
