import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/communities/directory/DirectoryScreen');

export default function DirectoryRoute() {
  const wanted = useLocalSearchParams<{ type?: string; tag?: string }>();
  return <Later load={load}>{({ DirectoryScreen }) => <DirectoryScreen {...wanted} />}</Later>;
}
