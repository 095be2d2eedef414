/*
 * Spreads the address's parameters into `NewPostRoute`; `nid` comes from the query, not the path.
 */
import { useLocalSearchParams } from 'expo-router';
import { AtNight } from '@/communities/AtNight';

export default function NewPostPage() {
  const place = useLocalSearchParams<{ cid: string; nid: string }>();
  return <AtNight>{({ NewPostRoute }) => <NewPostRoute {...place} />}</AtNight>;
}
