/*
 * Keeps the lists of linked game servers and connected apps, and makes the changes to them. Both
 * lists are read through useServer under their own keys, and are asked for again together after a
 * successful removal, after any try at linking, and when the app comes to the front. Removals ask
 * the user first and report a failure themselves, while linkServer hands its result back to the
 * caller. The functions at the end turn a record into the line of text under its name.
 */
import {
  getConnectedApps,
  getGameLinks,
  linkGameServer,
  removeConnectedApp,
  removeGameLink,
} from '@/core/api/outside';
import type { ApiResult } from '@/core/http';
import { doSurely } from '@/core/lostAnswers';
import type { ConnectedApp, GameLinkPreview, GameServerLink } from '@/core/records';
import { askAgain, useServer } from '@/core/serverData';
import { shortAgo } from '@/core/shortAgo';
import { onForegroundChange } from '@/platform/foreground';
import { confirm, inform } from '@/ui/overlays';

/**
 * The same key must be used for reading and for askAgain, or a refresh would miss the list on
 * screen.
 */
const SERVERS = ['game-links'];
const APPS = ['connected-apps'];

export const useGameServers = () => useServer(SERVERS, getGameLinks);
export const useApps = () => useServer(APPS, getConnectedApps);

function askForBoth() {
  askAgain(SERVERS);
  askAgain(APPS);
}

// Registered once, when this module is first loaded, and not tied to a screen.
onForegroundChange((front) => {
  if (front) askForBoth();
});

export async function unlinkServer({ id, serverName }: GameServerLink): Promise<void> {
  const agreed = await confirm({
    title: `Unlink ${serverName}?`,
    message:
      "The server can't look you up any more; you'll be asked for a new code next time you join. Your characters and progress stay on the game server.",
    confirmLabel: 'Unlink',
    danger: true,
  });
  // Nothing has been sent yet, so declining leaves everything as it was.
  if (!agreed) return;
  const result = await doSurely(() => removeGameLink(id));
  if (result.ok) askForBoth();
  else await inform("Couldn't unlink it", result.message);
}

export async function disconnectApp({ appId, name }: ConnectedApp): Promise<void> {
  const agreed = await confirm({
    title: `Disconnect ${name}?`,
    message: 'It’s signed out of your Quivel account straight away. Its own account on its site stays.',
    confirmLabel: 'Disconnect',
    danger: true,
  });
  if (!agreed) return;
  const result = await doSurely(() => removeConnectedApp(appId));
  if (result.ok) askForBoth();
  else await inform("Couldn't disconnect it", result.message);
}

/** Answers with the server's name. */
export async function linkServer(code: string, wanted: GameLinkPreview): Promise<ApiResult<string>> {
  const result = await linkGameServer(code);
  // Comes before the result is looked at, since a request that seems to have failed may still have
  // made the link.
  askForBoth();
  if (result.ok) return result;
  // The answer to an earlier try may have got lost: then the code is used up, and the list tells.
  const links = await getGameLinks();
  // Both names have to match. If Gull on Prairie was wanted and is in the list, the answer is ok
  // with "Prairie". If the list is empty or can't be read, the first refusal is returned with its
  // own message.
  const isLinked =
    links.ok &&
    links.data.some(
      ({ serverName, playerName }) => serverName === wanted.serverName && playerName === wanted.playerName,
    );
  return isLinked ? { ok: true, data: wanted.serverName } : result;
}

/** "Captain Lantern · Mate · last join 5 h ago" */
export const serverLine = ({ playerName, roles, lastUsedAt }: GameServerLink, now: number) =>
  [
    playerName,
    roles.join(', ') || 'no roles',
    lastUsedAt ? `last join ${shortAgo(lastUsedAt, now)}` : 'no joins yet',
  ].join(' · ');

/** What an app may see. */
export const appLine = ({ scopes, constellations }: ConnectedApp) =>
  [
    'name, photo',
    scopes.includes('email') && 'email',
    scopes.includes('roles') && constellations.length > 0 && `roles in ${constellations.join(', ')}`,
  ]
    .filter(Boolean)
    .join(', ');
