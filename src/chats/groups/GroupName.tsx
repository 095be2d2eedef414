import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Conversation } from '@/core/records';
import { cleanGroupName, GROUP_NAME_MAX } from '@/rules';
import { Button, Field } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { useUnsaved } from '@/ui/unsavedForms';
import { renameGroup } from './renameGroup';

export function GroupName({ chat: { id, name } }: { chat: Conversation }) {
  /** What I have written and isn't saved. Whatever name the group gets meanwhile, it stays. */
  const [written, setWritten] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);
  const saved = name ?? '';
  const text = written ?? saved;
  const wanted = cleanGroupName(text);
  const isChanged = wanted !== name;
  useUnsaved(isChanged);
  const save = async () => {
    if (!isChanged || busy) return;
    setBusy(true);
    const result = await renameGroup(id, wanted);
    setBusy(false);
    if (!result.ok) return inform("Couldn't rename it", result.message);
    // Blanks and invisible marks weren't saved, and go unless I have typed on.
    setWritten((now) => (now === text ? null : now));
  };

  return (
    <View style={styles.column}>
      <Field
        label="Group name"
        value={text}
        onChangeText={(now) => setWritten(now === saved ? null : now)}
        maxLength={GROUP_NAME_MAX}
        placeholder="No name: shown as the members' names"
        returnKeyType="done"
        onSubmitEditing={save}
      />
      {isChanged && <Button compact label="Save name" busy={busy} onPress={save} style={styles.save} />}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 10, paddingHorizontal: 16, paddingBottom: 12 },
  save: { alignSelf: 'flex-start' },
});
