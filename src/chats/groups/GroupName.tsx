import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Conversation } from '@/core/records';
import { cleanGroupName, GROUP_NAME_MAX } from '@/rules';
import { Button, Field } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { renameGroup } from './renameGroup';

export function GroupName({ chat: { id, name } }: { chat: Conversation }) {
  const [text, setText] = useState(name ?? '');
  const [shown, setShown] = useState(name);
  /** The name that I'm asking for, and the one that a refusal brings back. Neither is news: I may have typed on. */
  const [known, setKnown] = useState<(string | null)[]>([]);
  const [busy, setBusy] = useState(false);
  if (name !== shown) {
    setShown(name);
    if (!known.includes(name)) setText(name ?? '');
  }

  const wanted = cleanGroupName(text);
  const isChanged = wanted !== name;
  const save = async () => {
    if (!isChanged || busy) return;
    setKnown([wanted, name]);
    setBusy(true);
    const result = await renameGroup(id, wanted);
    setBusy(false);
    if (!result.ok) return inform("Couldn't rename it", result.message);
    setKnown([]);
    // Blanks and invisible marks weren't saved, and go unless I have typed on.
    setText((now) => (now === text ? (wanted ?? '') : now));
  };

  return (
    <View style={styles.column}>
      <Field
        label="Group name"
        value={text}
        onChangeText={setText}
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
