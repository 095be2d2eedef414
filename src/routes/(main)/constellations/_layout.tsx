export { NightLayout as default } from '@/communities/NightLayout';

/** A night opened deeper in still has its first screen beneath. */
export const unstable_settings = { anchor: 'index' };
