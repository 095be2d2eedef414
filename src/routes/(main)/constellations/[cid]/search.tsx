/*
 * Searches within `cid`; its key keeps one constellation's search state out of another's.
 */
import { useLocalSearchParams } from 'expo-router';
import { AtNight } from '@/communities/AtNight';

export default function SearchRoute() {
  const { cid } = useLocalSearchParams<{ cid: string }>();
  return <AtNight>{({ ConstellationSearch }) => <ConstellationSearch key={cid} cid={cid} />}</AtNight>;
}
