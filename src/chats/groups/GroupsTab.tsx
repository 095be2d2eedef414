import { memo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isSame } from '@/core/keepSame';
import type { Conversation } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { openChat, openNewGroup } from '@/navigation';
import { groupMatches } from '@/rules';
import { SearchBox, Spinner, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { ReorderList } from '@/ui/reorder/ReorderList';
import { TabTitle } from '@/ui/TabTitle';
import { useTheme } from '@/ui/theme';
import { useListFoot } from '@/ui/useListFoot';
import { Fab } from '../Fab';
import { ChatRow } from '../list/ChatRow';
import { useMembersLine } from '../useMembersLine';
import { allGroups, groupMenu, saveOrder } from './groupActions';

/** All groups, in the order that the user gives them. */
export function GroupsTab() {
  const { c } = useTheme();
  const { top } = useSafeAreaInsets();
  const foot = useListFoot(96);
  const [search, setSearch] = useState('');
  const conversations = useStore((s) => s.conversations);
  const shown = allGroups(conversations).filter((group) => groupMatches(group, search));
  return (
    <View style={[styles.fill, { backgroundColor: c.bg, paddingTop: top }]}>
      <View style={styles.top}>
        <TabTitle title="Groups" />
        <SearchBox
          tall
          value={search}
          onChangeText={setSearch}
          placeholder="Search groups or people in them"
          accessibilityLabel="Search groups"
        />
      </View>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.fill}
        contentContainerStyle={{ paddingBottom: foot }}
      >
        {shown.length === 0 && <NoGroups isSearch={search !== ''} />}
        <ReorderList
          items={shown}
          keyOf={idOf}
          renderItem={renderGroup}
          onReorder={saveOrder}
          onHold={groupMenu}
          enabled={search.trim() === ''}
        />
      </ScrollView>
      <Fab label="Create group" icon="addPerson" onPress={openNewGroup} />
    </View>
  );
}

const idOf = ({ id }: Conversation) => id;
const renderGroup = (group: Conversation) => <GroupRow group={group} />;
const openGroup = ({ id }: Conversation) => openChat(id);

type RowProps = { group: Conversation };

/** After the first move each group has a new place, which a row doesn't show. */
const GroupRow = memo(function GroupRow({ group }: RowProps) {
  const members = useMembersLine(group);
  return <ChatRow chat={group} subtitle={members} onPress={openGroup} onLongPress={groupMenu} />;
}, isSameButMoved);

function isSameButMoved({ group: before }: RowProps, { group }: RowProps) {
  return isSame(before, { ...group, groupPosition: before.groupPosition });
}

function NoGroups({ isSearch }: { isSearch: boolean }) {
  const { c } = useTheme();
  const isLoaded = useStore((s) => s.synced.conversations);
  return (
    <View accessibilityLiveRegion="polite" style={styles.none}>
      {!isLoaded && !isSearch ? (
        <Spinner />
      ) : (
        <>
          <Icon name="groups" size={40} color={c.faint} />
          <Text display size={20}>
            {isSearch ? 'No groups match' : 'No groups yet'}
          </Text>
          {!isSearch && (
            <Text tone="muted" style={styles.centred}>
              Start one with two or more friends.
            </Text>
          )}
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  top: { gap: 12, paddingHorizontal: 16, paddingTop: 12, paddingBottom: 8 },
  centred: { textAlign: 'center' },
  none: { alignItems: 'center', gap: 8, paddingVertical: 64, paddingHorizontal: 24 },
});
