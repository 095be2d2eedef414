import { isObject } from '@/rules';
import { type ApiFailure, type ApiResult, UNREACHABLE } from './http';
import { whileSignedIn } from './late';
import { serverNow } from './serverTime';
import { onSignOut } from './session';
import { useStore } from './stores/store';
import { wait } from './wait';

/** An answer gets lost more often than the call: what the user was told had failed may have been done. */

const LOOK_MS = 6000;
const RETRY_MS = 1000;
/** Whoever asks for the same again after this long wants another one. */
const SAME_WISH_MS = 5 * 60_000;
/** How far this device's idea of the server's clock may be off. */
const CLOCK_MS = 5000;

/** The server may have done it all the same. */
export const isUnsure = ({ error }: ApiFailure) => error === 'unreachable' || error === 'server_error';

/** Answers what was made, if it's there by now. */
type Look<Found> = () => Promise<ApiResult<Found | undefined>>;

/** What may have been made though its answer was lost, and how to find out. */
const unsure = new Map<string, { look: Look<unknown>; until: number }>();

/** What is being made, by wish. */
const running = new Map<string, Promise<ApiResult<unknown>>>();

/** The ids of what has answered a wish. It answers no other. */
const answers = new Set<string>();

onSignOut(() => {
  running.clear();
  unsure.clear();
  answers.clear();
});

/**
 * Makes what would stand there twice if it was asked for twice. When its answer is lost, `look` tells whether it's there,
 * and that is the answer then. As long as nobody could tell, asking for the same again looks first. More may have been
 * made by then: `look` knows its own thing by what it holds. Whoever asks again while an answer takes its time gets that one.
 *
 *     makeOnce(['group', userIds], () => api.createGroup(userIds), lookIn(api.listConversations, isNewGroup));
 */
export function makeOnce<Made, Found = Made>(
  wish: readonly unknown[],
  make: () => Promise<ApiResult<Made>>,
  look: Look<Found>,
): Promise<ApiResult<Made | Found>> {
  const key = JSON.stringify(wish);
  const asked = running.get(key) ?? makeOrFind(key, make, look).finally(() => running.delete(key));
  running.set(key, asked);
  return asked as Promise<ApiResult<Made | Found>>;
}

async function makeOrFind<Made, Found>(
  key: string,
  make: () => Promise<ApiResult<Made>>,
  look: Look<Found>,
): Promise<ApiResult<Made | Found>> {
  const earlier = unsure.get(key);
  const isAgain = earlier !== undefined && earlier.until > Date.now();
  // What counts as new was settled at the first try.
  const open = isAgain ? earlier : { look, until: Date.now() + SAME_WISH_MS };
  const find = () => whileSignedIn(inTime(open.look as Look<Found>));
  const settle = <Answer extends Made | Found>(data: Answer): ApiResult<Answer> => {
    unsure.delete(key);
    if (hasId(data)) answers.add(data.id);
    return { ok: true, data };
  };

  if (isAgain) {
    const found = await find();
    if (!found.ok) return found;
    if (found.data !== undefined) return settle(found.data);
  }
  const result = await whileSignedIn(make());
  if (result.ok) return settle(result.data);
  if (!isUnsure(result)) {
    unsure.delete(key);
    return result;
  }
  unsure.set(key, open);
  const found = await find();
  return found.ok && found.data !== undefined ? settle(found.data) : result;
}

const hasId = (made: unknown): made is { id: string } => isObject(made) && typeof made.id === 'string';

/** Whoever has waited in vain for one answer doesn't wait as long for the next. */
function inTime<Found>(look: Look<Found>) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<ApiFailure>((resolve) => {
    timer = setTimeout(resolve, LOOK_MS, { ok: false, error: 'unreachable', message: UNREACHABLE });
  });
  return Promise.race([look(), tooLate]).finally(() => clearTimeout(timer));
}

/** Looks for it in a list, among what has answered no other wish. */
export const lookIn =
  <Found extends { id: string }>(
    list: () => Promise<ApiResult<Found[]>>,
    isIt: (one: Found) => boolean,
  ): Look<Found> =>
  async () => {
    const result = await list();
    if (!result.ok) return result;
    return { ok: true, data: result.data.find((one) => !answers.has(one.id) && isIt(one)) };
  };

/** Looks whether it's so by now, of what can't be there twice. */
export const lookWhether =
  <Now>(ask: () => Promise<ApiResult<Now>>, isSo: (now: Now) => boolean): Look<null> =>
  async () => {
    const result = await ask();
    if (!result.ok) return result;
    return { ok: true, data: isSo(result.data) ? null : undefined };
  };

/** Tells whether something was made from now on. */
export function sinceNow(): (made: { createdAt: string }) => boolean {
  const now = serverNow() - CLOCK_MS;
  return ({ createdAt }) => Date.parse(createdAt) >= now;
}

/**
 * Does what comes to the same when it's done twice, such as deleting: after a lost answer it's asked for again. That it
 * isn't found then means that it was done, and `data` is null.
 */
export async function doSurely<Answer>(
  call: () => Promise<ApiResult<Answer>>,
): Promise<ApiResult<Answer | null>> {
  const result = await whileSignedIn(call());
  // What the server says of its own trouble is an answer.
  if (result.ok || result.error !== 'unreachable') return result;
  await whileSignedIn(wait(RETRY_MS));
  const second = await whileSignedIn(call());
  return second.ok || second.error !== 'not_found' ? second : { ok: true, data: null };
}

/**
 * Does what nobody can look up afterwards, such as sending a mail. When its answer is lost, `maybe` says so in place of
 * "try again".
 */
export async function doUnseen<Answer>(
  call: () => Promise<ApiResult<Answer>>,
  maybe: string,
): Promise<ApiResult<Answer>> {
  // Without a connection nothing was sent.
  const { connected } = useStore.getState();
  const result = await whileSignedIn(call());
  return connected && !result.ok && result.error === 'unreachable' ? { ...result, message: maybe } : result;
}
