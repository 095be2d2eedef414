/*
 * Looks after the accounts on other sites that somebody has linked, and what follows from them:
 * streams, what friends hear of those, and the games and the link that Steam adds to a profile.
 * The functions first change the Account and then emit, because what they tell is read back from
 * it. Streams change through stream(), and what comes from Steam through showSteam().
 */
import type { ConnectionAccount } from '@/core/records';
import {
  CONNECTION_PROVIDERS,
  type ConnectionProvider,
  connectionSettingsOf,
  DEFAULT_CONNECTION_SETTINGS,
} from '@/rules/connections';
import { STEAM_HOST } from '@/rules/hosts';
import { type StreamSite, streamUrl } from '@/rules/streams';
import { pushLive } from '../pushes/notices';
import type { Service } from '../server/frame';
import { stamp } from '../server/time';
import { played } from './playedGames';
import type { Account, Connection } from './state';

export const connectionOf = ({ connections }: Account, site: string) =>
  connections.find(({ provider }) => provider === site);

const streamOn = ({ streams }: Account, site: string) => streams.find(({ source }) => source === site);

export function connectionView(me: Account, connection: Connection): ConnectionAccount {
  const { title } = streamOn(me, connection.provider) ?? {};
  // Compares with undefined, since a stream with an empty title is live too.
  return { ...connection, live: title === undefined ? null : { title } };
}

const tellMe = ({ live }: Service, { id }: Account) => live.emit([id], 'connections:changed');

/** Twitch and Kick share what happens when somebody goes live: the second to be linked takes it over. */
export function link(service: Service, me: Account, provider: ConnectionProvider, displayName: string) {
  // This can be the very connection that is being linked again: with only Kick linked, a new name
  // on Kick keeps the settings. Steam never takes over any and starts with the defaults.
  const other = provider !== 'steam' && me.connections.find((one) => one.provider !== 'steam');
  const settings = other ? { ...other.settings } : { ...DEFAULT_CONNECTION_SETTINGS };
  // Rebuilds the list in the order of CONNECTION_PROVIDERS. The new connection replaces an older
  // one to the same site, and sites that aren't linked add nothing.
  me.connections = CONNECTION_PROVIDERS.flatMap((site) =>
    site === provider
      ? { provider, displayName, linkedAt: stamp(), settings }
      : (connectionOf(me, site) ?? []),
  );
  tellMe(service, me);
}

export function unlink(service: Service, me: Account, connection: Connection) {
  const { provider } = connection;
  // The stream must end while the connection is still there: tellFriends reads showLive from it,
  // and without a connection showsLive answers true.
  if (provider !== 'steam') stream(service, me, provider, null);
  me.connections = me.connections.filter((one) => one !== connection);
  // Runs after the removal, so that it finds no Steam account and takes its games and link off the
  // profile.
  if (provider === 'steam') showSteam(service, me);
  tellMe(service, me);
}

export function changeSettings(service: Service, me: Account, connection: Connection, changes: object) {
  // Kept from before the change, to see below whether friends have to be told.
  const { showLive } = connection.settings;
  connection.settings = connectionSettingsOf({ ...connection.settings, ...changes });
  const { provider } = connection;
  if (provider === 'steam') showSteam(service, me);
  else if (connection.settings.showLive !== showLive) tellFriends(service, me, provider);
  tellMe(service, me);
}

// Streams

/** Whether friends see that somebody is live there. */
export const showsLive = (me: Account, site: string) => connectionOf(me, site)?.settings.showLive !== false;

function tellFriends({ live }: Service, me: Account, source: StreamSite) {
  const stream = streamOn(me, source) ?? null;
  const showLive = showsLive(me, source);
  live.emit(me.friends, 'friend:live', { userId: me.id, source, live: stream, showLive });
}

/** Somebody goes live on a site, or with null ends there. */
export function stream(
  service: Service,
  me: Account,
  source: StreamSite,
  about: Account['streams'][number] | null,
) {
  const others = me.streams.filter((one) => one.source !== source);
  // Ending a stream that isn't there tells nobody. Unlinking relies on this, as it ends the stream
  // without asking whether there is one.
  if (!about && others.length === me.streams.length) return;
  // A site has one stream at most: going live again replaces the one before.
  me.streams = about ? [...others, about] : others;
  tellFriends(service, me, source);
  tellMe(service, me);
  if (about) pushLive(service, me, about);
}

export function goLive(service: Service, me: Account, { provider, displayName }: Connection, title: string) {
  if (provider === 'steam') return;
  const url = streamUrl(provider, displayName) ?? '';
  const about = { source: provider, title, game: null, url, startedAt: stamp() };
  stream(service, me, provider, about);
}

// Steam

const steamGames = () => {
  const hours = { 'Moss & Metal': 23, 'Deep Quiet': 112, 'Kites Over Harrow': 6 };
  return Object.entries(hours).map(([name, time]) => ({ ...played(name, time, stamp()), steam: true }));
};

export function sync(service: Service, me: Account, steam: Connection): number {
  const games = steamGames();
  // Must come before showSteam, which adds no games as long as syncedAt is missing.
  Object.assign(steam, { gameCount: games.length, syncedAt: stamp() });
  showSteam(service, me);
  tellMe(service, me);
  return games.length;
}

/** Puts in place what the account on Steam adds to a profile. Time that was counted here stays. */
function showSteam({ live }: Service, me: Account) {
  const steam = connectionOf(me, 'steam');
  // Drops what Steam added earlier, so repeated calls don't pile up doubles. Where both sides have
  // a game with the same key, the person's own entry stays.
  const own = me.games.filter((game) => !game.steam);
  const theirs = steam?.syncedAt && steam.settings.myGames ? steamGames() : [];
  me.games = [...own, ...theirs.filter(({ key }) => own.every((game) => game.key !== key))];
  me.steamUrl = steam?.settings.showLink
    ? `https://${STEAM_HOST}/id/${encodeURIComponent(steam.displayName)}`
    : null;
  live.emit([me.id], 'games:changed');
}
