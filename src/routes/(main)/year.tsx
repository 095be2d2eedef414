import { Later } from '@/ui/Later';

const load = () => import('@/friends/year/YearScreen');

export default function YearRoute() {
  return (
    <Later load={load} title="Year in Quivel">
      {({ YearScreen }) => <YearScreen />}
    </Later>
  );
}
