/** The public web site, without a trailing slash. */
export const SITE_URL = (process.env.EXPO_PUBLIC_SITE_URL || 'https://quivel.example').replace(/\/+$/, '');
/** The same without its scheme, as short links show it. */
export const SITE_HOST = SITE_URL.replace(/^https?:\/\//i, '');
export const TERMS_URL = `${SITE_URL}/terms`;
export const PRIVACY_URL = `${SITE_URL}/privacy`;
export const DEVELOPER_TERMS_URL = `${SITE_URL}/developer-terms`;

export const SUPPORT_EMAIL = process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@quivel.example';

export const TWITCH_HOST = 'twitch.tv';
export const KICK_HOST = 'kick.com';
export const YOUTUBE_HOST = 'youtube.com';
export const YOUTUBE_TERMS_URL = `https://www.${YOUTUBE_HOST}/t/terms`;
/** Where people's Steam profiles are. */
export const STEAM_HOST = 'steamcommunity.com';

/** Where information on games comes from. */
export const IGDB_URL = 'https://www.igdb.com';

/** Join links of FiveM and RedM game servers. */
export const CFX_HOST = 'cfx.re';

/** Empty, the page's own origin serves them. */
export const GIF_MEDIA_URL = process.env.EXPO_PUBLIC_GIF_MEDIA_URL ?? 'https://media.giphy.com';
/** Pictures of videos come from here alone. Empty, the page's own origin serves them. */
export const VIDEO_PICTURES_URL = process.env.EXPO_PUBLIC_VIDEO_PICTURES_URL ?? 'https://i.ytimg.com';
/** The service writes this address into the messages that stand for a GIF. */
export const GIF_PAGE_URL = 'https://giphy.com/gifs/';

/** Where Quivel runs in a browser. */
export const BROWSER_APP_HOST = process.env.EXPO_PUBLIC_BROWSER_APP_HOST || 'app.quivel.example';

type VideoHostForm =
  | 'youtube'
  | 'youtubeShort'
  | 'twitch'
  | 'twitchPlayer'
  | 'kick'
  | 'vimeo'
  | 'vimeoPlayer'
  | 'dailymotion'
  | 'dailymotionGeo'
  | 'dailymotionShort';

/** The hosts of videos that can be watched together, each with the form of its addresses. */
export const VIDEO_HOSTS = new Map<string, VideoHostForm>([
  [YOUTUBE_HOST, 'youtube'],
  [`m.${YOUTUBE_HOST}`, 'youtube'],
  [`music.${YOUTUBE_HOST}`, 'youtube'],
  ['youtube-nocookie.com', 'youtube'],
  ['youtu.be', 'youtubeShort'],
  [TWITCH_HOST, 'twitch'],
  [`m.${TWITCH_HOST}`, 'twitch'],
  [`go.${TWITCH_HOST}`, 'twitch'],
  [`player.${TWITCH_HOST}`, 'twitchPlayer'],
  [KICK_HOST, 'kick'],
  [`player.${KICK_HOST}`, 'kick'],
  ['vimeo.com', 'vimeo'],
  ['player.vimeo.com', 'vimeoPlayer'],
  ['dailymotion.com', 'dailymotion'],
  ['geo.dailymotion.com', 'dailymotionGeo'],
  ['dai.ly', 'dailymotionShort'],
]);
