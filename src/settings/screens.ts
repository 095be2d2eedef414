/** The pages of the settings, without their list. */
export { About } from './About';
export { Account } from './account/Account';
export { ConnectedApps } from './apps/ConnectedApps';
export { LinkCode } from './apps/LinkCode';
export { Connections } from './connections/Connections';
export { NotificationSettings } from './NotificationSettings';
export { QrLoginRoute } from './qrSignIn/QrLoginRoute';
export { SoundPicker } from './SoundPicker';
