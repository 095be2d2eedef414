import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import { wholeNamesApart } from '@/core/format';
import type { Conversation, Person } from '@/core/records';
import { useSession } from '@/core/session';
import { chatAt } from '@/core/stores/chats';
import { refreshConversations } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { change, removing } from '@/core/unsaved';
import { openProfile } from '@/navigation';
import { GROUP_MAX, memberCountLabel } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { IconButton, Opener, SectionLabel, Text } from '@/ui/controls';
import { askUntil, confirm, inform } from '@/ui/overlays';
import { useTheme } from '@/ui/theme';
import { ActionRow } from './ActionRow';
import { AddPeople } from './AddPeople';

export function Members({ chat }: { chat: Conversation }) {
  const me = useSession((s) => s.user);
  const [isAdding, setIsAdding] = useState(false);
  const { createdBy, memberCount, members } = chat;
  const isOwner = createdBy === me?.id;
  return (
    <>
      <SectionLabel>{memberCountLabel(memberCount)}</SectionLabel>
      {memberCount < GROUP_MAX && (
        <ActionRow icon="addPerson" label="Add people" tone="accent" onPress={() => setIsAdding(true)} />
      )}
      {me && <Member person={me} isMe isOwner={isOwner} />}
      {members.map((person) => (
        <Member
          key={person.id}
          person={person}
          isOwner={createdBy === person.id}
          onRemove={isOwner ? () => remove(chat, person) : undefined}
        />
      ))}
      {isAdding && <AddPeople chat={chat} onClose={() => setIsAdding(false)} />}
    </>
  );
}

async function remove({ id: chatId, members }: Conversation, person: Person) {
  const { id } = person;
  const isMember = () => useStore.getState().conversations[chatId]?.members.some((one) => one.id === id);
  const onLeft = (run: () => void) => useStore.subscribe(() => !isMember() && run());
  const agreed = await askUntil(onLeft, () =>
    confirm({
      title: `Remove ${wholeNamesApart(members)(person)}?`,
      message: "They'll stop getting this group's messages.",
      confirmLabel: 'Remove',
      danger: true,
    }),
  );
  if (!agreed) return;
  const wanted = {
    members: (saved: Person[]) => saved.filter((one) => one.id !== id),
    // With me, who isn't among them.
    memberCount: members.length,
  };
  const result = await change(
    chatAt(chatId),
    wanted,
    removing(() => api.removeMember(chatId, id)),
  );
  if (result.ok) await refreshConversations();
  else await inform("Couldn't remove them", result.message);
}

type Props = { person: Person; isMe?: boolean; isOwner: boolean; onRemove?: () => void };

function Member({ person, isMe, isOwner, onRemove }: Props) {
  const { c } = useTheme();
  const { id, displayName, username } = person;
  return (
    <View style={[styles.row, styles.inset]}>
      <Opener
        label={isMe ? `${displayName} (you)` : displayName}
        onPress={() => openProfile(id)}
        style={[styles.row, styles.person]}
      >
        <Avatar user={person} size={44} />
        <View style={styles.person}>
          <Text weight="bold" numberOfLines={1}>
            {displayName}
            {isMe && <Text tone="muted"> (you)</Text>}
          </Text>
          <Text tone="muted" size={14} numberOfLines={1}>
            @{username}
          </Text>
        </View>
        {isOwner && (
          <Text
            size={13}
            weight="bold"
            tone="accent"
            style={[styles.badge, { backgroundColor: c.accentSoft }]}
          >
            Owner
          </Text>
        )}
      </Opener>
      {onRemove && (
        <IconButton
          name="close"
          label={`Remove ${displayName} from the group`}
          box={40}
          size={18}
          color={c.muted}
          onPress={onRemove}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  inset: { paddingLeft: 16, paddingRight: 12 },
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 4 },
  person: { flex: 1, minWidth: 0 },
  badge: { marginRight: 4, paddingHorizontal: 10, paddingVertical: 4, borderRadius: 12 },
});
