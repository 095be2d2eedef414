// One file for all that comes with the first call: what two such files share would join the first load.
export { StartWatchSheet } from './StartWatchSheet';
export { WatchPortrait, WatchScreen } from './WatchScreen';
export { followCalls, startWatching } from './watchStore';
