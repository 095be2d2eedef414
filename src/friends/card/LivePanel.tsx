/*
 * Shows a friend's running stream as a small panel, straight from the live store, so it comes and
 * goes with the entry there. Without an entry it draws nothing.
 */
import { StyleSheet, View } from 'react-native';
import { siteName } from '@/rules';
import { Button, Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { useFriendsLive } from '../friendsLive';
import { isStreamPage, openPage } from './links';

/** What somebody is streaming right now. */
export function LivePanel({ userId }: { userId: string }) {
  const { c } = useTheme();
  const stream = useFriendsLive((s) => s.live[userId]);
  if (!stream) return null;
  const { source, title, game, url } = stream;
  // Either part may be missing: with only a game the line is just the game, with neither it is
  // left out. The button too depends on the address passing the page check.
  const about = [title, game].filter(Boolean).join(' · ');
  return (
    <View style={[styles.panel, { backgroundColor: c.surface }]}>
      <View style={styles.texts}>
        <Text size={15} weight="bold">{`Live on ${siteName(source)}`}</Text>
        {about !== '' && (
          <Text size={14} tone="muted" numberOfLines={2}>
            {about}
          </Text>
        )}
      </View>
      {isStreamPage(url) && <Button compact label="Watch" onPress={() => openPage(url)} />}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flexDirection: 'row', alignItems: 'center', gap: 12, borderRadius: 18, padding: 14 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
