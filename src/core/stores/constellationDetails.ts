import { cx } from '../api';
import type { ConstellationDetail, Nebula } from '../constellationRecords';
import { keepSame } from '../keepSame';
import { sameSession } from '../late';
import type { Presence } from '../records';
import { retrying } from '../retrying';
import { onSignOut, useSession } from '../session';
import { soon } from '../soon';
import { askAfterChanges, type Place, withUnsaved } from '../unsaved';
import { cxAvailable, forgetChats, forgetConstellation, rememberChats, useCx } from './constellations';
import { rememberPeople } from './people';

const DETAIL_DELAY_MS = 500;

/** By constellation: the answer that is on its way. */
const loads = new Map<string, Promise<ConstellationDetail | null>>();
const changedWhileLoading = new Set<string>();
/** By user id: the answer on its way may be older. */
const heardWhileLoading = new Map<string, Presence>();

onSignOut(() => {
  loads.clear();
  changedWhileLoading.clear();
  heardWhileLoading.clear();
});

/** Everybody who asks while it's loading gets the one answer. */
export function loadDetail(id: string): Promise<ConstellationDetail | null> {
  const running = loads.get(id);
  if (running) return running;
  const load = fetchDetail(id).finally(() => {
    if (loads.get(id) !== load) return;
    loads.delete(id);
    if (loads.size === 0) heardWhileLoading.clear();
    if (changedWhileLoading.delete(id)) loadDetail(id);
  });
  loads.set(id, load);
  return load;
}

/** Something of it changed: the answer on its way, if any, may be older, so it's asked for again afterwards. */
export function noteChange(id: string): void {
  if (loads.has(id)) changedWhileLoading.add(id);
}

/** For a change on the server that has to be asked for. */
export function reloadDetail(id: string): void {
  if (loads.has(id)) noteChange(id);
  else if (useCx.getState().details[id]) loadDetail(id);
}

/** After a time in which no change was heard of. An answer on its way may be as old as that. */
export function reloadDetails(): void {
  for (const id of new Set([...loads.keys(), ...Object.keys(useCx.getState().details)])) reloadDetail(id);
}

async function fetchDetail(id: string): Promise<ConstellationDetail | null> {
  if (!cxAvailable()) return null;
  const current = sameSession();
  const result = await askAfterChanges(() => cx.get(id));
  if (!current()) return null;
  if (result.ok) {
    const constellation = withPresence(result.data.constellation, heardWhileLoading);
    putDetail(constellation);
    retryDetail(id, true);
    return constellation;
  }
  const isGone = result.error === 'not_found' || result.error === 'forbidden';
  if (isGone) forgetConstellation(id);
  retryDetail(id, isGone);
  const problem = result.message || "That constellation isn't available.";
  useCx.setState(({ problems }) => ({ problems: { ...problems, [id]: problem } }));
  return null;
}

const retries = new Map<string, (worked: boolean) => void>();

/** What has changed of it stays to be asked for until it came. */
function retryDetail(id: string, worked: boolean): void {
  const retry = retries.get(id) ?? retrying(() => loadDetail(id));
  retries.set(id, retry);
  retry(worked);
}

const reloadTimers = new Map<string, (ms: number) => void>();

export function loadDetailSoon(id: string): void {
  const timer = reloadTimers.get(id) ?? soon(() => reloadDetail(id));
  reloadTimers.set(id, timer);
  timer(DETAIL_DELAY_MS);
}

/** Takes a whole constellation, as every change to one answers with. */
export function putDetail(detail: ConstellationDetail): void {
  const held = useCx.getState().details[detail.id];
  // Whoever was removed can be back before anybody looks, and has heard nothing meanwhile.
  forgetChats(detail.id, held && myFirstDay(held) !== myFirstDay(detail) ? [] : detail.nebulas);
  const shown = withUnsaved(detail.id, detail);
  const nebulas = shown.nebulas.map((nebula) =>
    withUnsaved(nebula.id, readMeanwhile.has(nebula.id) ? { ...nebula, ...READ } : nebula),
  );
  useCx.setState(({ details, problems: { [detail.id]: _solved, ...problems } }) => ({
    details: { ...details, [detail.id]: keepSame(details[detail.id], { ...shown, nebulas }) },
    problems,
  }));
  rememberPeople(detail.members.map(({ user }) => user));
  rememberChats(detail.nebulas.map((nebula) => ({ ...nebula, constellationId: detail.id })));
}

const myFirstDay = ({ members }: ConstellationDetail) =>
  members.find(({ user }) => user.id === useSession.getState().user?.id)?.joinedAt;

/** Shows a change before the server has it. */
export function patchNebula(constellationId: string, nebulaId: string, fields: Partial<Nebula>): void {
  useCx.setState((state) => {
    const detail = state.details[constellationId];
    const patched = detail?.nebulas.map((nebula) =>
      nebula.id === nebulaId ? keepSame(nebula, { ...nebula, ...fields }) : nebula,
    );
    const nebulas = keepSame(detail?.nebulas, patched);
    if (!detail || !nebulas || nebulas === detail.nebulas) return state;
    return { details: { ...state.details, [constellationId]: { ...detail, nebulas } } };
  });
}

const READ = { unreadCount: 0, mentionCount: 0 };
const readMeanwhile = new Set<string>();

/**
 * Shows a nebula as read, and keeps it so when the answer comes that is on its way, if any. That one tells how much was new
 * when I came, and couldn't any more once the server knows: so this finishes after it.
 */
export async function showRead(constellationId: string, nebulaId: string): Promise<void> {
  patchNebula(constellationId, nebulaId, READ);
  const answer = loads.get(constellationId);
  if (!answer) return;
  readMeanwhile.add(nebulaId);
  await answer;
  readMeanwhile.delete(nebulaId);
}

/** One nebula for `change`. */
export const nebulaAt = (constellationId: string, nebulaId: string): Place<Nebula> => ({
  key: nebulaId,
  getState: () => useCx.getState().details[constellationId]?.nebulas.find(({ id }) => id === nebulaId),
  setState: (fields) => patchNebula(constellationId, nebulaId, fields),
});

/** One constellation for `change`. */
export const constellationAt = (id: string): Place<ConstellationDetail> => ({
  key: id,
  getState: () => useCx.getState().details[id],
  setState: (fields) =>
    useCx.setState((state) => {
      const detail = state.details[id];
      return detail ? { details: { ...state.details, [id]: { ...detail, ...fields } } } : state;
    }),
});

/** How my friends and I are is heard live. How other members are is known as of the last load. */
export function setMemberPresence(userId: string, presence: Presence): void {
  if (loads.size > 0) heardWhileLoading.set(userId, presence);
  const heard = new Map([[userId, presence]]);
  useCx.setState((state) => {
    const entries = Object.entries(state.details).map(([id, detail]) => [id, withPresence(detail, heard)]);
    const details = keepSame(state.details, Object.fromEntries(entries));
    return details === state.details ? state : { details };
  });
}

function withPresence(detail: ConstellationDetail, heard: ReadonlyMap<string, Presence>) {
  if (!detail.members.some(({ user }) => heard.has(user.id))) return detail;
  const members = detail.members.map((member) => {
    const now = heard.get(member.user.id);
    if (!now) return member;
    const text = now.status === 'offline' ? null : now.statusText;
    return { ...member, status: now.status, activity: text, playing: now.activity };
  });
  return { ...detail, members };
}
