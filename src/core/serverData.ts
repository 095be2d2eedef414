import {
  keepPreviousData,
  type Query,
  QueryCache,
  QueryClient,
  type QueryKey,
  skipToken,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query';
import { type ApiFailure, type ApiResult, isRefusal } from './http';
import { whileSignedIn } from './late';
import { onLive } from './live/bus';
import { withChanged } from './olderAnswers';
import { retrying } from './retrying';
import { onSignOut } from './session';
import type { Place } from './unsaved';

/**
 * What only a screen asks for, and no store holds: devices, bans, logs, somebody's games. It is asked for whenever a
 * screen that shows it opens, and shown as it was last time until the answer is there.
 */
const asked = new QueryClient({
  queryCache: new QueryCache({ onSettled: () => retry(missed().length === 0) }),
  // A refusal is an answer, and without a connection a call fails at once: what was missed is asked for below.
  defaultOptions: { queries: { retry: false, networkMode: 'always', refetchOnWindowFocus: false } },
});

/**
 * What is on screen though something newer couldn't be had. As in the stores, it's asked for until it came. Where all there
 * is says that it couldn't be loaded, or that there is no next page, the user tries again.
 */
const missed = () =>
  asked.getQueryCache().findAll({
    type: 'active',
    predicate(query: Query) {
      const { status, error, data, fetchMeta } = query.state;
      if (status !== 'error' || query.isDisabled() || isRefusal(error as unknown as ApiFailure)) return false;
      return data === undefined ? query.meta === TOLD.meta : !fetchMeta?.fetchMore;
    },
  });

const retry = retrying(() => {
  for (const query of missed()) {
    const { status, error } = query.state;
    query.fetch().catch(() => {});
    // Nobody has asked: what tells of the failure stays until there is an answer.
    query.setState({ status, error });
  }
});

onSignOut(() => {
  asked.removeQueries({ type: 'inactive' });
  // What is still on screen has to let go of it, too.
  asked.resetQueries();
});

onLive((kind, payload) => {
  if (kind === 'connected') askAgain();
  if (kind !== 'message:updated' || !payload.isOther) return;
  // What was found or pinned follows it at once, also where nobody could be asked now.
  for (const { queryKey, state } of asked.getQueryCache().getAll()) {
    const now = withChanged(state.data, payload.message);
    if (now === state.data) continue;
    asked.setQueryData(queryKey, now);
    asked.invalidateQueries({ queryKey, exact: true });
  }
});

/** For an event that only says "this changed". Asks for whatever is on screen, and forgets that the rest is fresh. */
export function askAgain(queryKey?: QueryKey): Promise<void> {
  // The client lets a first asking go on, whose answer may be older than the change.
  const first = asked
    .getQueryCache()
    .findAll({ queryKey, predicate: ({ state }) => state.data === undefined });
  const answered = asked.invalidateQueries({ queryKey });
  for (const { queryKey, promise } of first) {
    promise?.then(
      () => asked.invalidateQueries({ queryKey, exact: true }),
      () => {},
    );
  }
  return answered;
}

/** Puts in place what the answer to an action said. What was asked for before that comes too late. */
export async function putAnswer<T>(queryKey: QueryKey, change: T | ((held: T | undefined) => T | undefined)) {
  await asked.cancelQueries({ queryKey, exact: true });
  asked.setQueryData<T>(queryKey, change as T);
}

/** What a screen has asked for, as `change` takes it. */
export const answerPlace = <T extends object>(queryKey: QueryKey): Place<T> => ({
  getState: () => asked.getQueryData<T>(queryKey),
  setState: (fields) => asked.setQueryData<T>(queryKey, (held) => held && { ...held, ...fields }),
});

/** Our calls never throw, but the query client knows a failure by what is thrown. */
async function answer<T>(call: Promise<ApiResult<T>>): Promise<T> {
  const result = await call;
  if (!result.ok) throw result;
  return result.data;
}

/**
 * For an action that needs what a screen may have asked for already: that, or the answer to a new asking where it's missing
 * or known to have changed.
 */
export function heldOrAsked<T>(queryKey: QueryKey, ask: () => Promise<ApiResult<T>>): Promise<ApiResult<T>> {
  const held = asked.fetchQuery({ queryKey, queryFn: () => answer(ask()), staleTime: Infinity });
  return whileSignedIn(
    held.then(
      (data) => ({ ok: true, data }),
      (refusal: ApiFailure) => refusal,
    ),
  );
}

/** For what hardly changes: not asked for again while the user stays. */
const ONCE = { staleTime: 'static', gcTime: Infinity } as const;

/**
 * For what an event tells of when it changes: whoever comes back soon is shown it without a new asking. It stands beside
 * something else, so nobody would miss it, and try again.
 */
const TOLD = { staleTime: 5 * 60_000, meta: { told: true } };

/**
 * `data` is missing until the first answer; `problem` says why the newest asking failed, whether there is data from
 * before or not. Without `ask` there is nothing to ask for yet. `anew` is for a form, which would save what an earlier
 * opening was told over what is newer. With `search`, what was found for another key stays until the answer for this one
 * is there, which `isBehind` tells.
 *
 *     const { data: devices, problem, reload } = useServer(['devices'], api.listSessions);
 */
export function useServer<T>(
  key: QueryKey,
  ask?: () => Promise<ApiResult<T>>,
  { once = false, anew = false, told = false, search = false } = {},
) {
  const { data, error, refetch, isPlaceholderData } = useQuery<T, ApiFailure>(
    {
      queryKey: key,
      queryFn: ask ? () => answer(ask()) : skipToken,
      ...(once && ONCE),
      ...(told && TOLD),
      ...(anew && { gcTime: 0 }),
      ...(search && { placeholderData: keepPreviousData }),
    },
    asked,
  );
  return {
    data,
    problem: error,
    reload: () => void (ask && refetch()),
    isBehind: isPlaceholderData,
  };
}

type Page = { hasMore: boolean };
type AskPage<T, From> = (from?: From) => Promise<ApiResult<T>>;

const pageAsked =
  <T, From>(ask: AskPage<T, From>) =>
  ({ pageParam }: { pageParam?: unknown }) =>
    answer(ask(pageParam as From | undefined));

/** What was found stays until the next search is answered, and a search that was just made isn't made again. */
const FOUND_MS = 5 * 60_000;
const SEARCH = { staleTime: FOUND_MS, gcTime: FOUND_MS };

/**
 * A list that comes in pages. `next` says where the page after the last one begins; `more` fetches it, and may be
 * called as often as the list's end is reached. It answers why none came. What `stays` is shown at once to whoever comes
 * back.
 *
 *     useServerPages(['log', id], (before?: string) => cx.moderation(id, before), ({ entries }) => entries.at(-1)?.id);
 */
export function useServerPages<T extends Page, From>(
  key: QueryKey,
  ask: AskPage<T, From> | undefined,
  next: (last: T, all: T[]) => From | undefined,
  { search = false, stays = false } = {},
) {
  const query = useInfiniteQuery<T, ApiFailure, T[], QueryKey, From | undefined>(
    {
      queryKey: key,
      queryFn: ask ? pageAsked(ask) : skipToken,
      initialPageParam: undefined,
      getNextPageParam: (last, all) => (last.hasMore ? next(last, all) : undefined),
      select: ({ pages }) => pages,
      // Every page that is held is asked for again: a list that is opened anew begins with its first one.
      ...(search ? { ...SEARCH, placeholderData: keepPreviousData } : !stays && { gcTime: 0 }),
    },
    asked,
  );
  const { data, error, refetch, hasNextPage, fetchNextPage, isFetching, isFetchingNextPage } = query;
  async function more() {
    if (!hasNextPage) return null;
    // The pages are being refreshed: the next one joins them afterwards.
    if (isFetching && !isFetchingNextPage) await refetch({ cancelRefetch: false });
    return (await fetchNextPage({ cancelRefetch: false })).error;
  }
  return {
    pages: data,
    problem: error,
    reload: () => void (ask && refetch()),
    more,
    loadingMore: isFetchingNextPage,
  };
}

/** Makes a search whose answer will be wanted soon. */
export function searchAhead<T extends Page, From>(key: QueryKey, ask: AskPage<T, From>): void {
  asked.prefetchInfiniteQuery({
    queryKey: key,
    queryFn: pageAsked(ask),
    initialPageParam: undefined,
    getNextPageParam: () => undefined,
    ...SEARCH,
  });
}
