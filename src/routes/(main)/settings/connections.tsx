import { Later } from '@/ui/Later';

const load = () => import('@/settings/connections/Connections');

export default function ConnectionsRoute() {
  return (
    <Later load={load} title="Connections">
      {({ Connections }) => <Connections />}
    </Later>
  );
}
