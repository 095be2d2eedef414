/*
 * Lets somebody answer in a thread and, in a trail, send the same words to the nebula as well.
 * Composer does the writing; this code gives it the thread's id, the people and groups to mention,
 * and what happens on sending. A sent reply is followed by followAnswered, a failed one by a
 * message through cxSay.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Composer } from '@/conversation/composer/Composer';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { cantPost, mentionGroupsOf } from '@/core/roles';
import { useSession } from '@/core/session';
import { cxSay } from '@/core/stores/constellations';
import { sendReply } from '@/core/stores/replies';
import { followAnswered } from '@/core/stores/threads';
import { endWriting, writingIn } from '@/core/stores/writing';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';

type Props = {
  c: ConstellationDetail;
  n: Nebula;
  threadId: string;
  /** What is written before that stays in the field. */
  isLoaded: boolean;
};

/** Writes into a trail or a signal. What isn't sent yet is the thread's own, and not its nebula's. */
export function ThreadComposer({ c, n, threadId, isLoaded }: Props) {
  const meId = useSession((s) => s.user?.id ?? '');
  // Held here and not in a store, so the box starts unticked each time the composer is mounted.
  const [also, setAlso] = useState(false);
  const isTrail = n.kind !== 'forum';
  // Some may reply in a trail without being allowed to post in its nebula. They get the composer
  // without the box.
  const mayAlso = isTrail && cantPost(c, n) === null;

  // Two ids are at work: the reply goes to the nebula's conversation and names its thread, while
  // the writing is kept under the thread's id alone.
  async function send(body: string) {
    // Returns before endWriting, so the writing in the store is left as it was.
    if (!isLoaded) return;
    // Read while the writing still stands, since it is ended before the reply is sent.
    const { reply } = writingIn(threadId);
    // The tick outlasts the right to post: if that is lost, the box disappears but `also` may
    // still be true. Checking both keeps the reply out of the nebula then.
    const toAll = also && mayAlso;
    endWriting(threadId);
    // What is written next is for the trail, unless somebody says otherwise.
    setAlso(false);
    const result = await sendReply({
      chatId: n.conversationId,
      threadId,
      body,
      replyTo: reply,
      also: toAll,
    });
    if (result.ok) return followAnswered(threadId);
    // The words stand in the field again.
    if (toAll) setAlso(true);
    cxSay(result.message);
  }

  return (
    <>
      {mayAlso && <AlsoBox name={n.name} value={also} onChange={setAlso} />}
      <Composer
        mentionable
        chatId={threadId}
        placeholder={isTrail ? 'Reply in trail' : 'Reply to this signal'}
        people={c.members.flatMap(({ user }) => (user.id === meId ? [] : user))}
        groups={mentionGroupsOf(c, meId)}
        onSend={send}
        onAttach={() => cxSay('Photos and files in trails are coming soon on phones.')}
      />
    </>
  );
}

type AlsoProps = { name: string; value: boolean; onChange: (value: boolean) => void };

/**
 * The parent holds the value; a press only reports the opposite. The tick ignores the system's
 * font size because its box is a fixed 20 by 20.
 */
const AlsoBox = ({ name, value, onChange }: AlsoProps) => (
  <Pressable
    accessibilityRole="checkbox"
    accessibilityLabel={`Also send to #${name}`}
    aria-checked={value}
    onPress={() => onChange(!value)}
    style={({ pressed }) => [styles.also, pressed && { opacity: 0.8 }]}
  >
    <View style={[styles.box, useStrongEdge(), value && styles.ticked]}>
      {value && (
        <Text size={12} weight="bold" allowFontScaling={false} tone="accentInk" style={{ lineHeight: 16 }}>
          ✓
        </Text>
      )}
    </View>
    <Text size={13} numberOfLines={1} tone="ink2" style={styles.label}>
      Also send to #{name}
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  also: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 16 },
  box: {
    width: 20,
    height: 20,
    borderRadius: 6,
    borderWidth: 1.5,
    borderColor: N.edge2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ticked: { borderColor: N.amber, backgroundColor: N.amber },
  label: { flexShrink: 1 },
});
