/** A constellation's settings, fetched together: one leads to the other at a touch. */
export { SettingsMenu } from './SettingsMenu';
