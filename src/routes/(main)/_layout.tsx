export { MainLayout as default } from '@/shell/MainLayout';

/** A link into the app opens its screen above the tabs, so that there is a way back. */
export const unstable_settings = { anchor: '(tabs)' };
