import { useLocalSearchParams } from 'expo-router';
import { LaterNewPost } from '@/communities/LaterScreens';

export default function NewPostPage() {
  return <LaterNewPost {...useLocalSearchParams<{ cid: string; nid: string }>()} />;
}
