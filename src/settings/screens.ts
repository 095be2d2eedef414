/**
 * The pages of the settings, without their list. A new one has a line here and in `e2e/screens.ts`, a thin file in
 * `routes/(main)/settings/`, and a row in `Settings`; what people may search for, also one in
 * `chats/search/settingsPlaces`.
 */
export { About } from './About';
export { Account } from './account/Account';
export { ConnectedApps } from './apps/ConnectedApps';
export { LinkCode } from './apps/LinkCode';
export { Connections } from './connections/Connections';
export { NotificationSettings } from './NotificationSettings';
export { QrLoginRoute } from './qrSignIn/QrLoginRoute';
export { SoundPicker } from './SoundPicker';
