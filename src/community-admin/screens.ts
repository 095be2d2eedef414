/** A constellation's settings, fetched together: one leads to the other at a touch. */

export { LiveAlertsScreen } from './alerts/LiveAlertsScreen';
export { AnswersScreen } from './answers/AnswersScreen';
export { DeleteScreen } from './DeleteScreen';
export { IntegrationsScreen } from './integrations/IntegrationsScreen';
export { NewKeyScreen } from './integrations/NewKeyScreen';
export { InvitesScreen } from './invites/InvitesScreen';
export { LogScreen } from './log/LogScreen';
export { MembersSettings } from './members/MembersSettings';
export { NotificationSettings } from './NotificationSettings';
export { NebulasScreen } from './nebulas/NebulasScreen';
export { OverviewScreen } from './overview/OverviewScreen';
export { RoleScreen } from './roles/RoleScreen';
export { RolesScreen } from './roles/RolesScreen';
export { SettingsMenu } from './SettingsMenu';
