import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { Conversation } from '@/core/records';
import { toggled } from '@/core/toggled';
import { byName } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { BottomSheet } from '@/ui/BottomSheet';
import { Button, Text } from '@/ui/controls';
import { useSheetFoot } from '@/ui/sheetFoot';
import { startCallIn } from './engine/enter';
import { PickRow } from './PickRow';

type Props = { chat: Pick<Conversation, 'id' | 'members'>; onClose: () => void };

/** Calls a group, but rings only those who are picked. At first that is everyone. */
export function RingSomeSheet({ chat: { id, members }, onClose }: Props) {
  const bottom = useSheetFoot();
  // Whoever joins the group meanwhile is rung, too.
  const [left, setLeft] = useState<readonly string[]>([]);
  const sorted = byName(members);
  const picked = sorted.filter((member) => !left.includes(member.id)).map((member) => member.id);
  const isAll = picked.length === members.length;
  const toggle = (memberId: string) => setLeft(toggled(left, memberId));
  const call = (video: boolean) => () => {
    onClose();
    startCallIn(id, video, isAll ? undefined : picked);
  };
  return (
    <BottomSheet unsaved={left.length > 0} label="Who should be rung?" onClose={onClose}>
      <View style={[styles.body, { paddingBottom: bottom + 16 }]}>
        <ScrollView style={styles.list}>
          {/* In large text it would leave the list no room. */}
          <View style={styles.about}>
            <Text display size={20} accessibilityRole="header">
              Who should be rung?
            </Text>
            <Text tone="muted" size={15} style={styles.text}>
              Only the people you pick are rung. Everyone else in the group can still join.
            </Text>
          </View>
          <PickRow
            label="Everyone"
            detail={`${picked.length} of ${members.length} picked`}
            picked={isAll}
            onPress={() => setLeft(isAll ? members.map((member) => member.id) : [])}
          />
          {sorted.map((member) => (
            <PickRow
              key={member.id}
              label={member.displayName}
              detail={`@${member.username}`}
              picked={picked.includes(member.id)}
              onPress={() => toggle(member.id)}
            >
              <Avatar user={member} size={44} />
            </PickRow>
          ))}
        </ScrollView>
        <View style={styles.buttons}>
          <Button
            label="Voice call"
            icon="phone"
            kind="secondary"
            compact
            disabled={picked.length === 0}
            onPress={call(false)}
            style={styles.button}
          />
          <Button
            label="Video call"
            icon="video"
            compact
            disabled={picked.length === 0}
            onPress={call(true)}
            style={styles.button}
          />
        </View>
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  body: { maxHeight: 560, flexShrink: 1, gap: 12 },
  about: { paddingHorizontal: 20, paddingBottom: 12, gap: 6 },
  text: { lineHeight: 21 },
  list: { flexGrow: 0, flexShrink: 1 },
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 20 },
  button: { flex: 1 },
});
