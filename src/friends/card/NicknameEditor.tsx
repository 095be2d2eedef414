/*
 * Edits the nickname the viewer gives somebody, and saves or removes it with the same call. The
 * text lives here until it is saved. On success the editor closes before the caller is told; on
 * failure it stays open with what was typed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import type { ProfileView } from '@/core/records';
import { NICKNAME_MAX } from '@/rules';
import { Button, Field } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { useTheme } from '@/ui/theme';
import { useAskToLeave } from '@/ui/useAskToLeave';
import { useBusy } from '@/ui/useBusy';

type Props = { profile: ProfileView; onSaved: () => void; onClose: () => void };

/** My own name for somebody. */
export function NicknameEditor({ profile, onSaved, onClose }: Props) {
  const { c } = useTheme();
  const { id, displayName, realName } = profile;
  // A real name on the profile means the display name is a nickname. With display name "Junebug"
  // and real name "June" the field starts with "Junebug"; without a real name it starts empty and
  // the display name is only the placeholder.
  const before = realName ? displayName : '';
  const [text, setText] = useState(before);
  const { busy, run } = useBusy();
  // Compares the raw text, so even an added space counts as a change.
  useAskToLeave(text !== before, onClose);

  async function saveNickname(nickname: string | null) {
    const result = await run(() => api.setNickname(id, nickname));
    // No result means there is no outcome to act on, so the editor neither closes nor shows an
    // error.
    if (!result) return;
    if (!result.ok) return inform("Couldn't save the nickname", result.message);
    onClose();
    onSaved();
  }
  // A field left blank or with only spaces is sent as null, the same as pressing Remove.
  const save = () => saveNickname(text.trim() || null);

  return (
    <View style={[styles.panel, { backgroundColor: c.surface }]}>
      <Field
        label="Nickname · only you see it"
        accessibilityLabel="Nickname"
        autoFocus
        placeholder={realName ?? displayName}
        value={text}
        onChangeText={setText}
        maxLength={NICKNAME_MAX}
        returnKeyType="done"
        onSubmitEditing={save}
      />
      <View style={styles.buttons}>
        {!!realName && (
          <Button
            compact
            kind="secondary"
            label="Remove"
            disabled={busy}
            onPress={() => saveNickname(null)}
            style={styles.button}
          />
        )}
        <Button
          compact
          kind="secondary"
          label="Cancel"
          disabled={busy}
          onPress={onClose}
          style={styles.button}
        />
        <Button compact label="Save" busy={busy} onPress={save} style={styles.button} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { borderRadius: 18, padding: 14, gap: 12 },
  buttons: { flexDirection: 'row', gap: 8 },
  button: { flex: 1, paddingHorizontal: 8 },
});
