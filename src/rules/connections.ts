import { recordOf } from './payload';

export const CONNECTION_NAMES = { steam: 'Steam', twitch: 'Twitch', kick: 'Kick' };
export type ConnectionProvider = keyof typeof CONNECTION_NAMES;
export const CONNECTION_PROVIDERS = Object.keys(CONNECTION_NAMES) as ConnectionProvider[];

export const CHOSEN_FRIENDS_MAX = 200;

/** What a connected account does here: the first three for Steam, the others for Twitch and Kick. */
export type ConnectionSettings = {
  /** Add its games to those I play. */
  myGames: boolean;
  playing: boolean;
  showLink: boolean;
  /** Who gets a notice when I go live. */
  tellFriends: 'all' | 'chosen' | 'off';
  /** The ids of the chosen friends. */
  chosen: string[];
  showLive: boolean;
  postInConstellations: boolean;
};

export const DEFAULT_CONNECTION_SETTINGS: ConnectionSettings = {
  myGames: true,
  playing: true,
  showLink: false,
  tellFriends: 'all',
  chosen: [],
  showLive: true,
  postInConstellations: false,
};

const isUserId = (value: unknown): value is string =>
  typeof value === 'string' && /^[0-9a-f-]{36}$/i.test(value);

/** Stored or received settings, with the defaults where they say nothing sensible. */
export function connectionSettingsOf(value: unknown): ConnectionSettings {
  const { myGames, playing, showLink, tellFriends, chosen, showLive, postInConstellations } = recordOf(value);
  const standard = DEFAULT_CONNECTION_SETTINGS;
  const flag = (given: unknown, otherwise: boolean) => (typeof given === 'boolean' ? given : otherwise);
  return {
    myGames: flag(myGames, standard.myGames),
    playing: flag(playing, standard.playing),
    showLink: flag(showLink, standard.showLink),
    tellFriends: tellFriends === 'chosen' || tellFriends === 'off' ? tellFriends : 'all',
    chosen: Array.isArray(chosen) ? chosen.filter(isUserId).slice(0, CHOSEN_FRIENDS_MAX) : [],
    showLive: flag(showLive, standard.showLive),
    postInConstellations: flag(postInConstellations, standard.postInConstellations),
  };
}
