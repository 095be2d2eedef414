import { Later } from '@/ui/Later';

const load = () => import('@/settings/apps/LinkCode');

export default function LinkCodeRoute() {
  return (
    <Later load={load} title="Link a game server">
      {({ LinkCode }) => <LinkCode />}
    </Later>
  );
}
