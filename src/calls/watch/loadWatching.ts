/** Brings everything for watching together, which is wanted in calls only. */
export const loadWatching = () => import('./watching');
