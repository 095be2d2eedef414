/*
 * Shows a picker for a single friend and opens the direct chat with whoever is tapped. A row above
 * the friends leads to making a group instead. This screen goes away as the chat opens, so the way
 * back from the chat doesn't lead through the picker.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { FriendPicker } from '@/conversation/FriendPicker';
import { openDmWith, openNewGroupInstead } from '@/navigation';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { goBack, Screen } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';

/** Picks the friend to write to. */
export function NewChat() {
  // Never set back, as the screen is on its way out once a friend is picked.
  const [left, setLeft] = useState(false);
  const open = (userId: string) => {
    // A second tap would leave the screen beneath as well.
    if (left) return;
    setLeft(true);
    // Has to come before the chat is opened: the other way round, it would close the new chat.
    goBack();
    openDmWith(userId);
  };
  return (
    <Screen title="New chat" scroll={false}>
      <FriendPicker autoFocus multi={false} onToggle={({ id }) => open(id)} header={<CreateGroup />} />
    </Screen>
  );
}

function CreateGroup() {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={openNewGroupInstead}
      style={({ pressed }) => [styles.row, pressed && { opacity: 0.7 }]}
    >
      <View style={[styles.circle, { backgroundColor: c.accentSoft }]}>
        <Icon name="groups" size={22} color={c.accentText} />
      </View>
      <Text weight="bold">Create group</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: 12 },
  circle: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
});
