/*
 * Shows a secret with a button to copy it. Until a copy has succeeded, closing the sheet brings up
 * a question first; the button at the bottom calls `onDone` straight away. The caller holds the
 * secret and must clear it in `onDone`, since the sheet doesn't hide itself.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SheetContent } from '@/communities/joining/SheetContent';
import { haptic } from '@/core/device/haptic';
import { copyText } from '@/platform/copyText';
import { Text } from '@/ui/controls';
import { NightButton } from '@/ui/night/NightButton';
import { NightModal } from '@/ui/night/NightModal';
import { N } from '@/ui/night/palette';

/**
 * The wording of that question. It is passed as `unsaved`, which becomes false after a copy.
 */
const COPIED = {
  title: 'Copied your key?',
  message: "You won't see it again. If you lose it, you have to reset it.",
  confirmLabel: "I've copied it",
};

type Props = { title: string; secret: string; onDone: () => void };

/** Shows a new key this once. Nobody can tell it a second time. */
export function SecretSheet({ title, secret, onDone }: Props) {
  // Set only by the Copy button. Text that was selected and copied by hand isn't noticed, so
  // closing still asks then.
  const [copied, setCopied] = useState(false);

  async function copySecret() {
    // After a failed copy the label stays "Copy" and the question stays on, so nobody closes the
    // sheet believing that they have the key.
    if (!(await copyText(secret))) return;
    haptic.success();
    setCopied(true);
  }

  return (
    <NightModal unsaved={!copied && COPIED} fit top={100} accessibilityLabel={title} onClose={onDone}>
      <SheetContent gap={14}>
        <Text display size={22} accessibilityRole="header">
          {title}
        </Text>
        <Text size={14} tone="ink2">
          This is the only time Quivel shows it. Paste it into your server's config.
        </Text>
        <View style={styles.box}>
          <Text selectable size={15} weight="medium">
            {secret}
          </Text>
        </View>
        <Text size={13} tone="muted">
          Treat it like a password: never post it in a chat. If it leaks, reset it straight away.
        </Text>
        <NightButton
          kind="outline"
          height={50}
          label={copied ? 'Copied' : 'Copy'}
          icon={copied ? 'check' : undefined}
          onPress={copySecret}
        />
        <NightButton height={50} label="I've copied it" onPress={onDone} />
      </SheetContent>
    </NightModal>
  );
}

const styles = StyleSheet.create({
  box: { padding: 14, borderRadius: 14, borderWidth: 1, borderColor: N.edge, backgroundColor: N.bg },
});
