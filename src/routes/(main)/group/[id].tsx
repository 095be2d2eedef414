import { ComingScreen } from '@/shell/ComingScreen';

export default function GroupRoute() {
  return (
    <ComingScreen title="Group settings" text="A group's name, photo and members will be changed here." />
  );
}
