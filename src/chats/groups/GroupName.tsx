import { type SetStateAction, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Conversation } from '@/core/records';
import { cleanGroupName, GROUP_NAME_MAX } from '@/rules';
import { Button, Field } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { renameGroup } from './renameGroup';

type Props = {
  chat: Conversation;
  /** What I have written and isn't saved. Whatever name the group gets meanwhile, it stays. */
  written: string | null;
  onWrite: (change: SetStateAction<string | null>) => void;
};

export function GroupName({ chat: { id, name }, written, onWrite }: Props) {
  const [busy, setBusy] = useState(false);
  const saved = name ?? '';
  const text = written ?? saved;
  const wanted = cleanGroupName(text);
  const isChanged = wanted !== name;
  const save = async () => {
    if (!isChanged || busy) return;
    setBusy(true);
    const result = await renameGroup(id, wanted);
    setBusy(false);
    if (!result.ok) return inform("Couldn't rename it", result.message);
    // Blanks and invisible marks weren't saved, and go unless I have typed on.
    onWrite((now) => (now === text ? null : now));
  };

  return (
    <View style={styles.column}>
      <Field
        label="Group name"
        value={text}
        onChangeText={(now) => onWrite(now === saved ? null : now)}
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
