/*
 * Shows `GroupSettings` for the path's `id`, with fresh state for each group.
 */
import { useLocalSearchParams } from 'expo-router';
import { GroupSettings } from '@/chats/groups/GroupSettings';

export default function GroupRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <GroupSettings key={id} id={id} />;
}
