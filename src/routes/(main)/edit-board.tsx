/*
 * Passes `kind` and `index` on to `EditBoard`; both are optional, and `index` arrives as text.
 */
import { useLocalSearchParams } from 'expo-router';
import { EditBoard } from '@/friends/edit/EditBoard';

export default function EditBoardRoute() {
  const { kind, index } = useLocalSearchParams<{ kind?: string; index?: string }>();
  return <EditBoard kind={kind} index={index} />;
}
