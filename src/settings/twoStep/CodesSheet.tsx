/*
 * Shows new backup codes, lets them be copied or shared, and asks before it closes. The same
 * question guards both ways out: the sheet gets it as `unsaved`, and the Done button goes through
 * `askFirst`. Copying or sharing doesn't switch it off. The codes serve as React keys as well, so
 * no two may be alike.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { openShareSheet } from '@/core/device/share';
import { copyText } from '@/platform/copyText';
import { Button, Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { askFirst } from '@/ui/unsavedForms';
import { SheetForm } from '../SheetForm';

const SAVED = {
  title: 'Saved your codes?',
  message: "You won't see these again. If you lose them, you can make new ones in Settings.",
  confirmLabel: "I've saved them",
};

/** The only time that anybody sees these codes: nothing closes it without a question. */
export function CodesSheet({ codes, onClose }: { codes: string[]; onClose: () => void }) {
  const { c } = useTheme();
  const [isCopied, setIsCopied] = useState(false);
  // What is copied and shared: the heading, a blank line, then one code per line.
  const text = ['Quivel backup codes (each works once):', '', ...codes].join('\n');

  // The label says "Copied" only if the copying worked; a later try that fails turns it back to
  // "Copy".
  const copy = async () => setIsCopied(await copyText(text));
  // Where no share sheet opens, the codes are copied instead, and the Copy button's label is what
  // tells the user so.
  async function share() {
    const title = 'Quivel backup codes';
    const opened = await openShareSheet({ title, message: text, chooserTitle: title });
    // Not every browser can share.
    if (!opened) await copy();
  }

  return (
    <SheetForm
      title="Save your backup codes"
      text="If a code by email or text can't reach you, sign in with one of these instead. Each works once. Keep them somewhere safe, like a password manager."
      unsaved={SAVED}
      onClose={onClose}
    >
      <View
        accessible
        role="group"
        accessibilityLabel={`Backup codes: ${codes.join(', ')}`}
        style={[styles.codes, { backgroundColor: c.surface }]}
      >
        {codes.map((code) => (
          <Text key={code} selectable weight="bold" style={styles.code}>
            {code}
          </Text>
        ))}
      </View>
      <View style={styles.buttons}>
        <Button
          compact
          kind="secondary"
          icon="copy"
          label={isCopied ? 'Copied' : 'Copy'}
          onPress={copy}
          style={styles.button}
        />
        <Button compact kind="secondary" icon="share" label="Share" onPress={share} style={styles.button} />
      </View>
      <Button label="Done" onPress={askFirst(SAVED, onClose)} />
    </SheetForm>
  );
}

const styles = StyleSheet.create({
  codes: { flexDirection: 'row', flexWrap: 'wrap', borderRadius: 14, padding: 14, rowGap: 8 },
  /** In two columns, or one where large letters need it. */
  code: { minWidth: '50%', textAlign: 'center', fontFamily: 'monospace', fontWeight: '700' },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
