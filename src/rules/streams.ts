import { KICK_HOST, TWITCH_HOST } from './hosts';

export type StreamSite = 'twitch' | 'kick';

export const siteName = (site: string) => (site === 'twitch' ? 'Twitch' : 'Kick');

/** Whether a site allows a channel of that name. */
export const isStreamLogin = (site: StreamSite, login: string) =>
  (site === 'twitch' ? /^\w{2,25}$/ : /^[\w-]{2,40}$/).test(login);

/** The address of a channel's page, or null for a name that the site doesn't allow. */
export function streamUrl(site: StreamSite, login: string) {
  if (!isStreamLogin(site, login)) return null;
  return `https://${site === 'twitch' ? `www.${TWITCH_HOST}` : KICK_HOST}/${login.toLowerCase()}`;
}
