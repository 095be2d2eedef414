import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FriendPicker } from '@/conversation/FriendPicker';
import { usePickedFriends } from '@/conversation/usePickedFriends';
import { upsertConversation } from '@/core/stores/chats';
import { openChatInstead } from '@/navigation';
import { hasTouchScreen } from '@/platform/touchScreen';
import { cleanGroupName, GROUP_MAX, GROUP_NAME_MAX } from '@/rules';
import { Button, Field, Notice, Text } from '@/ui/controls';
import { column } from '@/ui/layout';
import { Screen } from '@/ui/Screen';
import { makeGroup } from './makeGroup';

/** Picks at least two friends, and starts a group with them. */
export function NewGroup() {
  const navigation = useNavigation();
  const [picked, pick] = usePickedFriends();
  const [name, setName] = useState('');
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  const isReady = picked.length >= 2;

  const start = async () => {
    setBusy(true);
    setProblem(null);
    const result = await makeGroup(picked, cleanGroupName(name) ?? undefined);
    setBusy(false);
    if (!result.ok) return setProblem(result.message);
    upsertConversation(result.data);
    // Whoever has gone elsewhere meanwhile finds the group in the lists.
    if (navigation.isFocused()) openChatInstead(result.data.id);
  };

  return (
    <Screen title="Create group" scroll={false} unsaved={picked.length > 0 || name !== ''}>
      <FriendPicker
        selected={picked}
        most={GROUP_MAX - 1}
        onToggle={pick}
        header={
          <>
            {problem && <Notice>{problem}</Notice>}
            <Field
              autoFocus={!hasTouchScreen}
              label="Group name (optional)"
              value={name}
              onChangeText={setName}
              maxLength={GROUP_NAME_MAX}
              placeholder="Friday Squad"
            />
            <Text tone="muted" size={14}>
              Pick at least 2 friends · {picked.length} picked
            </Text>
          </>
        }
      />
      <View style={[column, styles.footer]}>
        <Button
          label={isReady ? `Start group (${picked.length + 1} people)` : 'Pick at least 2 friends'}
          disabled={!isReady}
          busy={busy}
          onPress={start}
        />
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({ footer: { paddingHorizontal: 16, paddingVertical: 12 } });
