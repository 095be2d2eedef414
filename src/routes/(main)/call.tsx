import { Later } from '@/ui/Later';

const load = () => import('@/calls/screen/CallScreen');

export default function CallRoute() {
  return <Later load={load}>{({ CallScreen }) => <CallScreen />}</Later>;
}
