import { useLocalSearchParams } from 'expo-router';
import { LaterDirectory } from '@/communities/LaterScreens';

export default function DirectoryRoute() {
  return <LaterDirectory {...useLocalSearchParams<{ type?: string; tag?: string }>()} />;
}
