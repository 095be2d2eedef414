import { ComingScreen } from '@/shell/ComingScreen';

export default function ProfileRoute() {
  return <ComingScreen title="Profile" text="People's profiles will open here." />;
}
