/*
 * Heads an open thread in one of two looks: a trail uses the shared NightHeader with a pill for
 * following, a signal has a block of its own with tags, title and a line of actions. Either can be
 * drawn before the thread is there, and then shows little more than the place and the way back.
 * Presses go to the threads store, and the buttons show what the `thread` prop says, so nothing
 * about following or solving is kept here.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ConstellationDetail, Nebula, Thread } from '@/core/constellationRecords';
import { isStaff } from '@/core/roles';
import { useSession } from '@/core/session';
import { cxSay } from '@/core/stores/constellations';
import { setFollowing, setTags } from '@/core/stores/threads';
import { nebulaPlace } from '@/navigation';
import { chosenButton } from '@/platform/buttons';
import { solvedTag } from '@/rules/forums';
import { backOr } from '@/ui/backOr';
import { Text, type Tone } from '@/ui/controls';
import { NightHeader } from '@/ui/night/NightHeader';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { TagsOf } from './TagChipN';

type Props = { c: ConstellationDetail; n: Nebula; thread?: Thread };

/**
 * Zero takes the plural: 0 replies, 1 reply, 2 replies.
 */
const repliesOf = ({ replyCount }: Thread) => `${replyCount} ${replyCount === 1 ? 'reply' : 'replies'}`;

/**
 * Asks for the opposite of what the thread said when it was pressed. Success needs nothing more
 * here, as the label follows the prop.
 */
async function toggleFollowing(cid: string, { id, following }: Thread) {
  const result = await setFollowing(cid, id, !following);
  if (!result.ok) cxSay(result.message);
}

export function TrailHeader({ c, n, thread }: Props) {
  // Stands before `following` in the list of styles, so the border colour of a followed trail wins
  // over this one.
  const edge = useStrongEdge();
  const place = `Trail in #${n.name}`;
  return (
    <NightHeader
      overlay
      title={thread?.title ?? 'Trail'}
      subtitle={thread ? `${place} · ${repliesOf(thread)}` : place}
      onBack={() => backOr(nebulaPlace(c.id, n.id))}
      right={
        thread && (
          <Pressable
            accessibilityRole="button"
            {...chosenButton(thread.following)}
            hitSlop={5}
            onPress={() => toggleFollowing(c.id, thread)}
            style={({ pressed }) => [
              styles.pill,
              edge,
              thread.following && styles.following,
              pressed && { opacity: 0.8 },
            ]}
          >
            <Text size={13} weight="bold" tone="muted" style={thread.following && styles.followed}>
              {thread.following ? 'Following' : 'Follow'}
            </Text>
          </Pressable>
        )
      }
    />
  );
}

export function SignalHeader({ c, n, thread }: Props) {
  // NightHeader isn't used for a signal, so the block has to keep clear of the top of the screen
  // by itself.
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.signal, { paddingTop: top + 6 }]}>
      <Words label={`‹ ${n.name}`} tone="muted" onPress={() => backOr(nebulaPlace(c.id, n.id))} />
      {thread && (
        <>
          <TagsOf tags={n.forum?.tags ?? []} ids={thread.tagIds} />
          <Text display size={22} accessibilityRole="header">
            {thread.pinned && '📌 '}
            {thread.title}
          </Text>
          <View style={styles.line}>
            <Text size={13} tone="muted">
              {repliesOf(thread)} ·
            </Text>
            <Words
              label={thread.following ? 'Following' : 'Follow'}
              tone={thread.following ? 'accent' : 'ink2'}
              on={thread.following}
              onPress={() => toggleFollowing(c.id, thread)}
            />
            <Solved c={c} n={n} thread={thread} />
          </View>
        </>
      )}
    </View>
  );
}

/** For those who may say that the question is answered, in a forum that has a tag for it. */
function Solved({ c, n, thread }: Required<Props>) {
  const meId = useSession((s) => s.user?.id);
  const tag = solvedTag(n.forum?.tags ?? []);
  // Offered to the signal's author and to staff, and to nobody if the forum has no such tag.
  if (!tag || (thread.authorId !== meId && !isStaff(c))) return null;
  const solved = thread.tagIds.includes(tag.id);

  // The whole list is sent, not just the change. If s is the solved tag, [a, s] becomes [a], and
  // [a] becomes [a, s]. The id comes in as an argument because TypeScript doesn't carry the check
  // for a missing tag into a function declaration.
  async function toggle(tagId: string) {
    const others = thread.tagIds.filter((id) => id !== tagId);
    const result = await setTags(c.id, thread.id, solved ? others : [...others, tagId]);
    if (!result.ok) cxSay(result.message);
  }
  return (
    <Words
      label={`· ✓ ${solved ? 'Solved' : 'Mark solved'}`}
      tone="online"
      on={solved}
      onPress={() => toggle(tag.id)}
    />
  );
}

type WordsProps = { label: string; tone: Tone; on?: boolean; onPress: () => void };

/**
 * Without `on` this is a plain action, like the way back, and tells no chosen state. False is a
 * state too, hence the comparison with undefined.
 */
const Words = ({ label, tone, on, onPress }: WordsProps) => (
  <Pressable
    accessibilityRole="button"
    {...(on !== undefined && chosenButton(on))}
    hitSlop={{ top: 6, bottom: 6 }}
    onPress={onPress}
    style={({ pressed }) => [styles.words, pressed && { opacity: 0.7 }]}
  >
    <Text size={13} weight="bold" numberOfLines={1} tone={tone}>
      {label}
    </Text>
  </Pressable>
);

/**
 * The heights go with the hitSlop above: the pill's 34 and 5 on either side make 44 to touch, as
 * do the 32 of the words with 6 above and below.
 */
const styles = StyleSheet.create({
  pill: {
    minHeight: 34,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 17,
    borderWidth: 1,
    borderColor: N.edge,
  },
  followed: { color: '#ffd2a3' },
  following: { borderColor: '#3a2414', backgroundColor: '#3a2414' },
  signal: {
    gap: 6,
    paddingHorizontal: 16,
    paddingBottom: 6,
    backgroundColor: 'rgba(18,12,10,0.94)',
    borderBottomWidth: 1,
    borderBottomColor: N.line,
  },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6 },
  words: { minHeight: 32, justifyContent: 'center', alignSelf: 'flex-start', maxWidth: '100%' },
});
