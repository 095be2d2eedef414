/*
 * Draws the invite link as a block among the settings, with buttons to copy, share and reset it.
 * All state and actions come from `useInviteLink`, here without anything to call after sharing.
 * Without a link the three buttons are disabled, the `missing` text stands in its place, and the
 * line about who joined is left out. Reset only opens the question below, whose own button makes
 * the new link.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { friendLinkJoinedLine, friendLinkText } from '@/rules/friendLinks';
import { Button, Text, TextButton } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { ResetConfirm } from './ResetConfirm';
import { useInviteLink } from './useInviteLink';

/** The invite link among the settings. */
export function InviteLinkSettings() {
  const { c } = useTheme();
  // `asks` opens the question and `busy` is passed on to it. `copied` changes the copy button's
  // border, text and tone together, so they can't disagree. Here a plain press copies, unlike in
  // the card, where touch needs a long one.
  const { link, missing, error, copied, copy, share, asks, setAsks, busy, reset } = useInviteLink();
  return (
    <View style={[styles.block, { backgroundColor: c.surface }]}>
      <View>
        <View style={styles.row}>
          <Text weight="bold" style={styles.title}>
            Your invite link
          </Text>
          <View style={styles.buttons}>
            <Pressable
              accessibilityRole="button"
              accessibilityLabel="Copy your invite link"
              disabled={!link}
              onPress={copy}
              style={[styles.copy, { borderColor: copied ? c.online : c.fieldLine }, !link && styles.faded]}
            >
              <Text size={14} weight="bold" tone={copied ? 'online' : 'ink'} accessibilityLiveRegion="polite">
                {copied ? 'Copied!' : 'Copy'}
              </Text>
            </Pressable>
            <TextButton label="Reset" tone="muted" disabled={!link || asks} onPress={() => setAsks(true)} />
          </View>
        </View>
        <Text size={14} tone="muted">
          {link ? friendLinkText(link.code) : missing}
        </Text>
        {link && (
          <Text size={13} tone="faint">
            {friendLinkJoinedLine(link.joined)}
          </Text>
        )}
      </View>
      <Button
        compact
        kind="secondary"
        label="Share your invite link"
        icon="share"
        disabled={!link}
        onPress={share}
        style={{ backgroundColor: c.surface2 }}
      />
      {asks && <ResetConfirm busy={busy} onCancel={() => setAsks(false)} onReset={reset} />}
      {error && (
        <Text size={13} tone="danger" accessibilityRole="alert">
          {error}
        </Text>
      )}
    </View>
  );
}

/**
 * `title` grows, which pushes the buttons to the far end while they fit on its line. `faded` is
 * added only while there is no link to copy.
 */
const styles = StyleSheet.create({
  block: { marginHorizontal: 16, borderRadius: 18, padding: 16, gap: 12 },
  /** With large text, the buttons stand below. */
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  title: { flexGrow: 1 },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  copy: {
    minHeight: 40,
    minWidth: 84,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderRadius: 20,
  },
  faded: { opacity: 0.5 },
});
