import { StyleSheet, View } from 'react-native';
import { FriendPicker } from '@/conversation/FriendPicker';
import { usePickedFriends } from '@/conversation/usePickedFriends';
import { api } from '@/core/api';
import { lookWhether, makeOnce } from '@/core/lostAnswers';
import type { Conversation } from '@/core/records';
import { refreshConversations } from '@/core/stores/refresh';
import { GROUP_MAX } from '@/rules';
import { BottomSheet } from '@/ui/BottomSheet';
import { Button, Text } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { useSheetFoot } from '@/ui/sheetFoot';

/** Picks friends who aren't in the group yet, as many as it has room for. */
export function AddPeople({ chat, onClose }: { chat: Conversation; onClose: () => void }) {
  const bottom = useSheetFoot();
  const [chosen, pick] = usePickedFriends();
  const { id, members, memberCount } = chat;
  // Somebody else may have added them meanwhile.
  const picked = chosen.filter((friend) => !members.some((member) => member.id === friend));

  const add = async () => {
    onClose();
    const result = await makeOnce(
      ['members', id, ...picked],
      () => api.addMembers(id, picked),
      lookWhether(api.listConversations, (chats) =>
        chats.some((chat) => chat.id === id && areIn(chat, picked)),
      ),
    );
    if (result.ok) await refreshConversations();
    else await inform("Couldn't add them", result.message);
  };

  return (
    <BottomSheet unsaved={picked.length > 0} label="Add people" onClose={onClose}>
      <View style={[styles.body, { paddingBottom: bottom + 16 }]}>
        <Text display size={22} accessibilityRole="header" style={styles.inset}>
          Add people
        </Text>
        <FriendPicker
          autoFocus
          selected={picked}
          most={GROUP_MAX - memberCount}
          onToggle={pick}
          exclude={members.map((member) => member.id)}
        />
        <Button
          label={picked.length > 0 ? `Add ${picked.length}` : 'Pick friends to add'}
          disabled={picked.length === 0}
          onPress={add}
          style={styles.inset}
        />
      </View>
    </BottomSheet>
  );
}

const areIn = ({ members }: Conversation, ids: string[]) =>
  ids.every((id) => members.some((member) => member.id === id));

const styles = StyleSheet.create({
  body: { height: 520, flexShrink: 1, gap: 12 },
  inset: { marginHorizontal: 16 },
});
