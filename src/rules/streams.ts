import { KICK_HOST, TWITCH_HOST } from './hosts';

export type StreamSite = 'twitch' | 'kick';

/** The address of a channel's page, or null for a name that the site doesn't allow. */
export function streamUrl(site: StreamSite, login: string) {
  const allowed = site === 'twitch' ? /^\w{2,25}$/ : /^[\w-]{2,40}$/;
  if (!allowed.test(login)) return null;
  return `https://${site === 'twitch' ? `www.${TWITCH_HOST}` : KICK_HOST}/${login.toLowerCase()}`;
}
