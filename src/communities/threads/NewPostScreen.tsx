/*
 * Shows the form for a new signal and sends it. Title, message and tags are held in the writing
 * store behind useDraft and changeDraft, not in the component, so each change goes to the store
 * and comes back from there. On sending, postSignal starts the thread with its opening message and
 * forgets the draft if that still holds what was sent. The form then gives way to the new thread;
 * after a failure the reason is said and the form stays.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { isStaff } from '@/core/roles';
import { cxSay } from '@/core/stores/constellations';
import { openThreadInstead } from '@/navigation';
import { hasTouchScreen } from '@/platform/touchScreen';
import { MESSAGE_MAX } from '@/rules';
import { POST_TAGS_MAX, THREAD_TITLE_MAX } from '@/rules/forums';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';
import { NightButton } from '@/ui/night/NightButton';
import { NightField } from '@/ui/night/NightField';
import { NightHeader } from '@/ui/night/NightHeader';
import { InNebula } from './InNebula';
import { changeDraft, isOpen, needsTag, postSignal, toggleTag, useDraft } from './newSignal';
import { TagChipN } from './TagChipN';

/**
 * InNebula calls the render function only once both records are found, so the form never has to
 * deal with a missing one.
 */
export const NewPostRoute = ({ cid, nid }: { cid: string; nid: string }) => (
  <InNebula cid={cid} nid={nid}>
    {(c, n) => <NewPostScreen c={c} n={n} />}
  </InNebula>
);

/** Where a signal is written. */
export function NewPostScreen({ c, n }: { c: ConstellationDetail; n: Nebula }) {
  const { bottom } = useSafeAreaInsets();
  const navigation = useNavigation();
  // Kept under the nebula's conversation id, so each forum has a draft of its own, and it outlives
  // this component.
  const draft = useDraft(n);
  const { title, message } = draft;
  const [busy, setBusy] = useState(false);
  const staff = isStaff(c);
  // A nebula without forum settings gives no tags and no guidelines; both parts of the form drop
  // out then.
  const { tags = [], guidelines } = n.forum ?? {};
  // One may have been closed to me, or deleted, since I chose it.
  const tagIds = draft.tagIds.filter((id) => tags.some((tag) => tag.id === id && isOpen(tag, staff)));
  const tagRequired = !!n.forum && needsTag(n.forum, staff);
  // Spaces alone don't count. The tags counted are the filtered ones: if a tag is required and the
  // only one chosen has since been closed to the writer, the button is disabled again.
  const isReady = title.trim() && message.trim() && (!tagRequired || tagIds.length > 0);

  async function post() {
    setBusy(true);
    cxSay(null);
    // The filtered ids replace those of the draft, so a tag that is no longer open isn't sent
    // along.
    const result = await postSignal(c.id, n, { ...draft, tagIds });
    // Comes before the result is looked at, so that the fields can be edited again after a failure
    // too.
    setBusy(false);
    if (!result.ok) return cxSay(result.message);
    haptic.success();
    // Whoever went on meanwhile isn't called back.
    if (navigation.isFocused()) openThreadInstead({ cid: c.id, nid: n.id, tid: result.data.id });
  }

  return (
    <AboveKeyboard style={styles.fill}>
      <NightHeader close title={`New signal in #${n.name}`} />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.form, { paddingBottom: bottom + 24 }]}
      >
        {guidelines ? (
          <Card style={styles.guidelines}>
            <Text size={14} tone="ink2">
              {guidelines}
            </Text>
          </Card>
        ) : null}
        <NightField
          autoFocus={!hasTouchScreen}
          editable={!busy}
          label="Title"
          placeholder="What's it about?"
          value={title}
          onChangeText={(next) => changeDraft(n, { title: next })}
          max={THREAD_TITLE_MAX}
        />
        {tags.length > 0 && (
          <View style={styles.tags}>
            <Text size={12} weight="bold" tone="muted">
              {`Tags (${tagRequired ? 'pick at least one, ' : ''}up to ${POST_TAGS_MAX})`}
            </Text>
            <View style={styles.chips}>
              {tags.map((tag) => (
                <TagChipN
                  key={tag.id}
                  tag={tag}
                  on={tagIds.includes(tag.id)}
                  locked={!isOpen(tag, staff)}
                  onPress={() => changeDraft(n, { tagIds: toggleTag(tagIds, tag.id) })}
                />
              ))}
            </View>
          </View>
        )}
        <NightField
          multiline
          editable={!busy}
          label="Message"
          value={message}
          onChangeText={(next) => changeDraft(n, { message: next })}
          max={MESSAGE_MAX}
          style={styles.message}
        />
        <NightButton label="Send signal" height={50} busy={busy} disabled={!isReady} onPress={post} />
      </ScrollView>
    </AboveKeyboard>
  );
}

/**
 * The form takes the full width of a narrow screen; beyond 640 it stops growing and stays centred.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  form: { width: '100%', maxWidth: 640, alignSelf: 'center', gap: 18, padding: 16 },
  guidelines: { padding: 14 },
  tags: { gap: 8 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  message: { minHeight: 140 },
});
