/*
 * Turns an address with a `callId` into an `IncomingLink` for that call.
 */
import { useLocalSearchParams } from 'expo-router';
import { IncomingLink } from '@/calls/IncomingLink';

export default function IncomingRoute() {
  const { callId } = useLocalSearchParams<{ callId: string }>();
  return <IncomingLink callId={callId} />;
}
