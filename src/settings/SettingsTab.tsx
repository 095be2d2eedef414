import { logout } from '@/core/api/auth';
import { ComingTab } from '@/ui/ComingTab';
import { Button } from '@/ui/controls';
import { confirm } from '@/ui/overlays';

export const SettingsTab = () => (
  <ComingTab title="Settings" text="Your account and this phone's settings will be here.">
    <Button label="Log out" kind="secondary" icon="logout" onPress={askToLogOut} />
  </ComingTab>
);

async function askToLogOut() {
  const sure = await confirm({
    title: 'Log out of Quivel?',
    message: "You'll stop getting notifications on this phone.",
    confirmLabel: 'Log out',
  });
  if (sure) await logout();
}
