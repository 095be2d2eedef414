import type { ConnectionProvider, ConnectionSettings } from '@/rules/connections';
import { path, request } from '../http';
import type {
  ConnectedApp,
  ConnectionAccount,
  ConnectionsList,
  GameLinkPreview,
  GameServerLink,
} from '../records';
import { done, field } from './answers';

/** What lies outside the app and knows this account. Codes travel in bodies, never in a path. */

export const getConnections = () => request<ConnectionsList>('GET', '/connections');

/** Answers with the address of the site's own sign-in page. */
export const startConnection = (site: ConnectionProvider) =>
  request<{ url: string }>('POST', path`/connections/${site}/start`, {});

export const saveConnection = (site: ConnectionProvider, settings: Partial<ConnectionSettings>) =>
  field(
    request<{ account: ConnectionAccount }>('PATCH', path`/connections/${site}`, { settings }),
    'account',
  );

export const removeConnection = (site: ConnectionProvider) =>
  done(request('DELETE', path`/connections/${site}`));

/** How many games Steam shared: none when its profile is private. */
export const syncSteam = () => request<{ count?: number | null }>('POST', '/connections/steam/sync', {});

// Game servers and apps

export const getGameLinks = () =>
  field(request<{ servers: GameServerLink[] }>('GET', '/account/game-links'), 'servers');

export const removeGameLink = (id: string) => done(request('DELETE', path`/account/game-links/${id}`));

export const previewGameLink = (code: string) =>
  field(request<{ preview: GameLinkPreview }>('POST', '/account/game-links/preview', { code }), 'preview');

export const linkGameServer = (code: string) =>
  field(request<{ serverName: string }>('POST', '/account/game-links', { code }), 'serverName');

export const getConnectedApps = () =>
  field(request<{ apps: ConnectedApp[] }>('GET', '/account/connected-apps'), 'apps');

export const removeConnectedApp = (appId: string) =>
  done(request('DELETE', path`/account/connected-apps/${appId}`));
