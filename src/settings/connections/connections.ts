/*
 * Holds the list of linked accounts and makes each change to it: saving settings, linking,
 * unlinking and syncing Steam. The list lives under one key that the screens read through
 * useConnections, and that this module also edits directly so that changes show without waiting
 * for a reload. Settings still being saved are laid over what the server sends, so a reload
 * doesn't flip a switch back. Failures are told to the user here, so callers only have to deal
 * with success.
 */
import {
  getConnections,
  removeConnection,
  saveConnection,
  startConnection,
  syncSteam,
} from '@/core/api/outside';
import type { ApiResult } from '@/core/http';
import { whileSignedIn } from '@/core/late';
import { onLive } from '@/core/live/bus';
import { doSurely } from '@/core/lostAnswers';
import type { ConnectionAccount, ConnectionsList } from '@/core/records';
import { answerPlace, askAgain, useServer } from '@/core/serverData';
import { secondsAgo, shortAgo } from '@/core/shortAgo';
import { askAfterChanges, change, dropUnsaved, type Place, withUnsaved } from '@/core/unsaved';
import { onForegroundChange } from '@/platform/foreground';
import { monthDay, plural } from '@/rules';
import { type ConnectionProvider, type ConnectionSettings, connectionSettingsOf } from '@/rules/connections';
import { confirm, inform } from '@/ui/overlays';

export const CONNECTION_SITES = {
  twitch: { name: 'Twitch', color: '#6f3fd1', badge: 'TWITCH' },
  kick: { name: 'Kick', color: '#1f7a3a', badge: 'KICK' },
  steam: { name: 'Steam', color: '#1b2838', badge: 'STEAM' },
} satisfies Record<ConnectionProvider, object>;

const KEY = ['connections'];

/**
 * Reads and writes the same answer that useConnections shows, because both use KEY.
 */
const list = answerPlace<ConnectionsList>(KEY);

/**
 * Unsaved settings are stored, laid over and dropped by this key, so all three have to build it
 * here.
 */
const keyOf = (site: ConnectionProvider) => `connection ${site}`;

/**
 * Lets the unsaved-changes code treat one account's settings as a small store of their own, though
 * they sit inside the shared list.
 */
const settingsAt = (site: ConnectionProvider): Place<ConnectionSettings> => ({
  key: keyOf(site),
  // Undefined while the list isn't loaded or the site isn't linked.
  getState: () => list.getState()?.accounts.find(({ provider }) => provider === site)?.settings,
  setState: (fields) =>
    changeAccount(site, (account) => ({ ...account, settings: { ...account.settings, ...fields } })),
});

function changeAccount(site: ConnectionProvider, how: (account: ConnectionAccount) => ConnectionAccount) {
  const accounts = list.getState()?.accounts ?? [];
  // Replaces only the account of this site and leaves the others as they are.
  list.setState({ accounts: accounts.map((one) => (one.provider === site ? how(one) : one)) });
}

/** As the server says, with what is being changed. */
const withMine = (account: ConnectionAccount): ConnectionAccount => ({
  ...account,
  settings: withUnsaved(keyOf(account.provider), connectionSettingsOf(account.settings)),
});

async function askConnections(): Promise<ApiResult<ConnectionsList>> {
  const result = await askAfterChanges(getConnections);
  if (!result.ok) return result;
  return { ok: true, data: { ...result.data, accounts: result.data.accounts.map(withMine) } };
}

export const useConnections = () => useServer(KEY, askConnections);

/** An account is linked on a page outside the app. */
onLive((kind, event) => {
  if (kind === 'cx' && event.type === 'connections:changed') askAgain(KEY);
});
// Covers the return from a sign-in page in the browser, in case the live event was missed while
// the app was in the background.
onForegroundChange((front) => {
  if (front) askAgain(KEY);
});

/** Twitch and Kick have the same settings for when I go live: both are told. */
export async function changeSettings(sites: ConnectionProvider[], settings: Partial<ConnectionSettings>) {
  // The sites are saved side by side, and one refusal doesn't stop the other.
  const results = await Promise.all(
    sites.map(async (site) => {
      const result = await change(settingsAt(site), settings, () => saveConnection(site, settings));
      // The server's account replaces the local one, with anything still unsaved put back on top,
      // so a quick second change survives the answer to the first.
      if (result.ok) changeAccount(site, () => withMine(result.data));
      return result;
    }),
  );
  // One message is enough if both sites refuse. If Twitch accepts and Kick refuses, the list is
  // asked for again, so that it shows what each site really has.
  const refusal = results.find((result) => !result.ok);
  if (!refusal || refusal.ok) return;
  askAgain(KEY);
  await inform("Couldn't change that", refusal.message);
}

/** The address of the site's own sign-in page, or null after saying why there is none. */
export async function startLinking(site: ConnectionProvider): Promise<string | null> {
  const result = await whileSignedIn(startConnection(site));
  if (result.ok) return result.data.url;
  await inform(`Couldn't link ${CONNECTION_SITES[site].name}`, result.message);
  return null;
}

/**
 * Kept apart from unlink so that the button can act between the user's yes and the request.
 */
export const confirmUnlink = (site: ConnectionProvider) =>
  confirm({
    title: `Unlink ${CONNECTION_SITES[site].name}?`,
    message:
      site === 'steam'
        ? "Steam's games and playtime leave My games (time Quivel counted itself stays). You can link it again any time."
        : "Friends won't hear when you go live there any more. You can link it again any time.",
    confirmLabel: 'Unlink',
    danger: true,
  });

export async function unlink(site: ConnectionProvider) {
  const result = await doSurely(() => removeConnection(site));
  if (!result.ok) return inform("Couldn't unlink it", result.message);
  // Settings left under this key would otherwise be laid over the account if the same site were
  // linked again.
  dropUnsaved(keyOf(site));
  const accounts = list.getState()?.accounts ?? [];
  // The row goes at once, and the reload after it brings the list in line with the server.
  list.setState({ accounts: accounts.filter(({ provider }) => provider !== site) });
  askAgain(KEY);
}

/** What became of it, or null after saying why it failed. */
export async function syncGames(): Promise<string | null> {
  const result = await whileSignedIn(syncSteam());
  if (!result.ok) {
    await inform("Couldn't sync", result.message);
    return null;
  }
  askAgain(KEY);
  const { count } = result.data;
  // A count of 0 is a sync that worked but found nothing, so it gets a hint instead of "Synced 0
  // games".
  return count
    ? `Synced ${plural(count, 'game')} from Steam.`
    : "Steam didn't share any games. Check that your Game details are Public on Steam.";
}

/** "Linked May 4 · live now · Drawing maps" */
export const channelLine = ({ linkedAt, live }: ConnectionAccount) =>
  [`Linked ${monthDay(linkedAt)}`, live ? 'live now' : 'not live', live?.title].filter(Boolean).join(' · ');

/** "43 games · synced 5 h ago" */
export function steamLine({ gameCount, syncedAt }: ConnectionAccount, now: number) {
  // Tests the type and not the truth of the count, so 0 gives "0 games". Without a count this is
  // false and the part is left out of the line.
  const games =
    typeof gameCount === 'number' && `${gameCount.toLocaleString()} ${gameCount === 1 ? 'game' : 'games'}`;
  // When secondsAgo gives 89 this says "synced just now", and from 90 on shortAgo words it.
  const synced = !syncedAt
    ? 'not synced yet'
    : `synced ${secondsAgo(syncedAt, now) < 90 ? 'just now' : shortAgo(syncedAt, now)}`;
  return [games, synced].filter(Boolean).join(' · ');
}
