/** A constellation's settings, fetched together: one leads to the other at a touch. */
export { MembersSettings } from './members/MembersSettings';
export { RoleScreen } from './roles/RoleScreen';
export { RolesScreen } from './roles/RolesScreen';
export { SettingsMenu } from './SettingsMenu';
