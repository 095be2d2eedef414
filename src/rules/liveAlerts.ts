import { YOUTUBE_HOST } from './hosts';
import { siteName, streamUrl } from './streams';
import { cutText, escapeRe, foldSpace } from './text';

/** The sites whose channels a constellation can follow. */
export const ALERT_SITES = ['twitch', 'kick', 'youtube'] as const;
export type AlertSite = (typeof ALERT_SITES)[number];

export const DEFAULT_LIVE_MESSAGE = '{streamer} is live: {title}';
export const DEFAULT_VIDEO_MESSAGE = '{streamer} posted: {title}';

const POST_MAX = 1000;

export const alertSiteName = (site: string) => (site === 'youtube' ? 'YouTube' : siteName(site));

const YOUTUBE = escapeRe(YOUTUBE_HOST);

type Stream = { channelName: string; title?: string | null; game?: string | null; url: string };

/** What is posted when a channel goes live. */
export function liveAlertText(message: string, stream: Stream, mention?: string) {
  const values: Record<string, string> = {
    streamer: stream.channelName,
    title: stream.title || 'untitled',
    game: stream.game ?? '',
  };
  // The wide sign keeps a stranger's title from mentioning anybody.
  const filled = (message.trim() || DEFAULT_LIVE_MESSAGE).replace(
    /\{(streamer|title|game)\}/g,
    (_, field: string) => (values[field] ?? '').replaceAll('@', '＠'),
  );
  return cutText(`${mention ? `${mention} ` : ''}${foldSpace(filled)}\n${stream.url}`, POST_MAX);
}

const YOUTUBE_VIDEO = new RegExp(`^https://www\\.${YOUTUBE}/watch\\?v=[\\w-]{11}$`);

/** Whether an alert's card leads to a channel or video of its site, and nowhere else. */
export function isCardUrl({ site, url }: { site: string; url: string }) {
  if (site !== 'twitch' && site !== 'kick') return YOUTUBE_VIDEO.test(url);
  return url === streamUrl(site, url.slice(url.lastIndexOf('/') + 1));
}

/** An alert's text without the address at its end, which its card knows. */
export const liveAlertBody = (body: string, { url }: { url: string }) =>
  body.endsWith(`\n${url}`) ? body.slice(0, -url.length - 1) : body;
