/** What a call is seen in. With it comes the media room's client, which is big. */
export { PipView } from './pip/PipView';
export { CallScreen } from './screen/CallScreen';
export { WatchLive } from './watch/WatchLive';
