import { useLocalSearchParams } from 'expo-router';
import { ChatScreen } from '@/chats/ChatScreen';

/** Every chat has a screen of its own, so that nothing typed or picked in one ends up in another. */
export default function ChatRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <ChatScreen key={id} id={id} />;
}
