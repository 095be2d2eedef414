import { Later } from '@/ui/Later';

const load = () => import('@/settings/account/Account');

export default function AccountRoute() {
  return (
    <Later load={load} title="Account">
      {({ Account }) => <Account />}
    </Later>
  );
}
