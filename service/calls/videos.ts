/*
 * Gives a title, a channel and a length for a video link, from a small fixed table or, failing
 * that, from a default. The table is also handed to the player page.
 */
import { defaultWatchTitle, type WatchLink } from '@/rules';

type Video = { title: string; channel: string | null; durationSec: number | null };

/** The sites themselves aren't asked: of these few videos and streams we know more than the address says. */
export const VIDEOS: Record<string, Video> = {
  'youtube lighthouse1': {
    title: 'A lighthouse in the fog, one hour',
    channel: 'Slow Coast',
    durationSec: 3600,
  },
  'youtube musicalsaw0': {
    title: 'How to play the musical saw',
    channel: 'Odd Instruments',
    durationSec: 754,
  },
  'youtube rainonatent': { title: 'Rain on a tent', channel: 'Slow Coast', durationSec: 5400 },
  'vimeo 100200300': { title: 'Paper boats', channel: 'Ida Films', durationSec: 312 },
  'dailymotion x8paper': { title: 'Folding a crane in two minutes', channel: 'Papierwerk', durationSec: 121 },
  'twitch c:paperlanterns': {
    title: 'Paper Lanterns, the long way round',
    channel: 'paperlanterns',
    durationSec: null,
  },
  'kick c:nightbakers': { title: 'Baking until sunrise', channel: 'nightbakers', durationSec: null },
};

/**
 * The key is site and id with a space between: `youtube musicalsaw0` has 754 seconds. For an
 * unlisted video the length stays null, so no end is planned until a player reports one.
 */
export const videoBehind = ({ site, videoId, live }: WatchLink): Video =>
  VIDEOS[`${site} ${videoId}`] ?? { title: defaultWatchTitle(site, live), channel: null, durationSec: null };
