/*
 * Draws one signal of a forum as a card that can be pressed, with its tags, title, a line of
 * preview, and the author, reply count and age below. All of it comes from the props but the
 * author's name, which useNamed looks up.
 */
import { Pressable, StyleSheet } from 'react-native';
import type { ForumTag, Thread } from '@/core/constellationRecords';
import { fullName, useNamed } from '@/messages/names';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { signalAge } from './signalAge';
import { TagsOf } from './TagChipN';

/**
 * `tags` are the forum's, from which TagsOf picks those of the signal. `now` is in milliseconds.
 */
type Props = { signal: Thread; tags: ForumTag[]; now: number; onPress: () => void };

export function SignalCard({ signal, tags, now, onPress }: Props) {
  // With something unread the border changes and a few words are added: "new replies" if
  // replyCount is 3, just "new" if it is 0.
  const { title, pinned, preview, authorId, replyCount, lastMessageAt, unread } = signal;
  const author = useNamed((people) => fullName(people, authorId ?? ''));
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityHint="Opens the signal"
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        { borderColor: unread > 0 ? '#7a4a22' : '#2f241e' },
        pressed && { opacity: 0.8 },
      ]}
    >
      <TagsOf tags={tags} ids={signal.tagIds} />
      <Text display size={18}>
        {pinned && '📌 '}
        {title}
      </Text>
      {preview && (
        <Text size={14} numberOfLines={1} tone="muted">
          {preview}
        </Text>
      )}
      <Text size={12} tone="faint">
        {author} · 💬 {replyCount} · {signalAge(lastMessageAt, now)}
        {unread > 0 && (
          <Text size={12} weight="bold" tone="accent">
            {' '}
            · {replyCount > 0 ? 'new replies' : 'new'}
          </Text>
        )}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { gap: 6, padding: 14, borderRadius: 18, borderWidth: 1, backgroundColor: N.card },
});
