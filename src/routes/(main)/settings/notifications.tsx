/*
 * Hands loadSettings to Later and draws the NotificationSettings that comes back from it.
 */
import { loadSettings } from '@/loaders';
import { Later } from '@/ui/Later';

export default function NotificationSettingsRoute() {
  return (
    <Later load={loadSettings} title="Notifications">
      {({ NotificationSettings }) => <NotificationSettings />}
    </Later>
  );
}
