/*
 * Shows one notice as a dialog card and lets the user answer or close it. The notice's kind
 * decides the title, the badge, the bubble and the button's words, and whether a reply is possible
 * at all. A reply goes out through replyToTeam: if that succeeds the notice is dropped, otherwise
 * the card stays with the typed text and an error.
 */
import { useId, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SUPPORT_EMAIL } from '@/core/config';
import type { NoticeItem } from '@/core/records';
import { closeNotice, dropNotice } from '@/core/stores/refresh';
import { linkText } from '@/platform/buttons';
import { described } from '@/platform/fields';
import { TEAM_REPLY_MAX } from '@/rules';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Button, Field, Notice, Text } from '@/ui/controls';
import { useSettled } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { replyToTeam } from './replyToTeam';

export function NoticeCard({ notice: { id, kind, body, allowReply } }: { notice: NoticeItem }) {
  const { c, dark } = useTheme();
  const insets = useSafeAreaInsets();
  // Nothing here resets the state when the id changes. The parent has to mount a new card for each
  // notice, as TeamNotice does with its key, or the draft for one would turn up under the next.
  const [reply, setReply] = useState('');
  const [busy, setBusy] = useState(false);
  const [failed, setFailed] = useState(false);
  // Links the dialog to its description: `described` gets this id, and the body's Text carries it
  // as nativeID.
  const about = useId();
  const isMessage = kind === 'message';
  const title = isMessage ? 'Quivel Team' : 'A message from the Quivel team';
  // A missing allowReply counts as no. Without a reply field the card shows the support address
  // instead.
  const takesReply = isMessage && allowReply === true;
  // Both the choice of buttons and the request use the trimmed text: "  hi " is sent as "hi",
  // while "  " counts as empty and leaves just the closing button.
  const text = reply.trim();
  // Until this is true the card takes no touches, so an early tap can't press a button on it.
  const settled = useSettled(id);

  // Can be reached only while there is text to send. `busy` locks the field and the Close button
  // during the request, so the draft can't change and the notice can't be closed under way.
  async function send() {
    setBusy(true);
    setFailed(false);
    const result = await replyToTeam(id, text);
    setBusy(false);
    // dropNotice and not closeNotice: the reply has already settled the notice on the server.
    // After a failure `reply` is untouched, so the same text can be sent again.
    if (result.ok) dropNotice(id);
    else setFailed(true);
  }

  return (
    <AboveKeyboard pointerEvents="box-none" style={styles.fill}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[
          styles.centre,
          { paddingTop: insets.top + 24, paddingBottom: insets.bottom + 24 },
        ]}
      >
        <Animated.View
          entering={FadeIn.duration(200)}
          role="alertdialog"
          aria-modal
          accessibilityLabel={title}
          {...described(about, body)}
          pointerEvents={settled ? 'auto' : 'none'}
          style={[styles.card, { backgroundColor: c.sheet }, dark && { borderWidth: 1, borderColor: c.line }]}
        >
          <View style={styles.title}>
            <Text display size={22} accessibilityRole="header">
              {title}
            </Text>
            {isMessage && (
              <Text size={11} weight="bold" style={styles.official}>
                Official
              </Text>
            )}
          </View>
          <View style={isMessage && [styles.bubble, { backgroundColor: c.them }]}>
            <Text nativeID={about} selectable style={styles.body}>
              {body}
            </Text>
          </View>
          {takesReply ? (
            <Field
              label="Reply to the Quivel team"
              placeholder="Write a reply (optional)"
              multiline
              maxLength={TEAM_REPLY_MAX}
              editable={!busy}
              value={reply}
              onChangeText={setReply}
              style={styles.reply}
            />
          ) : (
            <Text size={14} tone="muted">
              Questions?{' '}
              <Text size={14} weight="bold" tone="accent" {...linkText(`mailto:${SUPPORT_EMAIL}`)}>
                {SUPPORT_EMAIL}
              </Text>
            </Text>
          )}
          {failed && <Notice>That didn't send. Check your connection and try again.</Notice>}
          {takesReply && text ? (
            <View style={styles.buttons}>
              <Button label="Send reply" busy={busy} onPress={send} />
              <Button label="Close" kind="ghost" disabled={busy} onPress={() => closeNotice(id)} />
            </View>
          ) : (
            <Button label={isMessage ? 'Got it' : 'I understand'} onPress={() => closeNotice(id)} />
          )}
        </Animated.View>
      </ScrollView>
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  centre: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 20 },
  card: { width: '100%', maxWidth: 380, borderRadius: 24, padding: 22, gap: 14 },
  title: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  official: {
    color: '#3A2600',
    backgroundColor: '#F5C542',
    borderRadius: 8,
    paddingHorizontal: 8,
    paddingVertical: 3,
    overflow: 'hidden',
  },
  bubble: { borderRadius: 18, borderBottomLeftRadius: 6, paddingHorizontal: 14, paddingVertical: 11 },
  body: { lineHeight: 23 },
  reply: { minHeight: 84, maxHeight: 180, paddingTop: 12, paddingBottom: 12, textAlignVertical: 'top' },
  buttons: { gap: 6 },
});
