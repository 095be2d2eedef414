import { Linking } from 'react-native';
import { KICK_HOST, STEAM_HOST, TWITCH_HOST } from '@/rules';

const STREAMS = [`https://www.${TWITCH_HOST}/`, `https://${KICK_HOST}/`];

/** A profile says where its owner streams and plays: only pages of those sites are opened. */
export const isStreamPage = (url: string) => STREAMS.some((start) => url.startsWith(start));

export const isSteamPage = (url: string) => url.startsWith(`https://${STEAM_HOST}/`);

export const openPage = (url: string) => void Linking.openURL(url).catch(() => {});
