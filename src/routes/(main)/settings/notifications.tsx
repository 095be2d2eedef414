import { Later } from '@/ui/Later';

const load = () => import('@/settings/NotificationSettings');

export default function NotificationSettingsRoute() {
  return (
    <Later load={load} title="Notifications">
      {({ NotificationSettings }) => <NotificationSettings />}
    </Later>
  );
}
