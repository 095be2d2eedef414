import { useLocalSearchParams } from 'expo-router';
import { IncomingLink } from '@/calls/IncomingLink';

export default function IncomingRoute() {
  const { callId, answer, video } = useLocalSearchParams<{
    callId: string;
    answer?: string;
    video?: string;
  }>();
  return <IncomingLink callId={callId} answers={answer === '1'} video={video === '1'} />;
}
