import { Later } from '@/ui/Later';

const load = () => import('@/settings/About');

export default function AboutRoute() {
  return (
    <Later load={load} title="About">
      {({ About }) => <About />}
    </Later>
  );
}
