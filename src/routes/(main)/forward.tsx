/*
 * Hands the optional `mid` to `ForwardScreen`, keyed so that another one starts afresh.
 */
import { useLocalSearchParams } from 'expo-router';
import { ForwardScreen } from '@/chats/ForwardScreen';

export default function ForwardRoute() {
  const { mid } = useLocalSearchParams<{ mid?: string }>();
  return <ForwardScreen key={mid} mid={mid} />;
}
