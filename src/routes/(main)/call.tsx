/*
 * Shows the `CallScreen` that `Later` supplies through `loadCalls`.
 */
import { loadCalls } from '@/loaders';
import { Later } from '@/ui/Later';

export default function CallRoute() {
  return <Later load={loadCalls}>{({ CallScreen }) => <CallScreen />}</Later>;
}
