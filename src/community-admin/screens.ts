/**
 * A constellation's settings, fetched together: one leads to the other at a touch. A new page is a `SettingsOf` around a
 * `SettingsScreen` (`kit/`), and has a line here and in `e2e/screens.ts`, a thin file in `routes/`, a way in `navigation.ts`,
 * and a row in `SettingsMenu`, which says who finds the way to it. Whoever comes by a link is refused by the server.
 */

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
