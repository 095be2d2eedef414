import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { can } from '@/core/roles';
import { openCxInvites } from '@/navigation';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { IconButton, Text } from '@/ui/controls';
import { useColumn } from '@/ui/layout';
import { SearchBox } from '@/ui/night/NightField';
import { NightHeader } from '@/ui/night/NightHeader';
import { N } from '@/ui/night/palette';
import { InConstellation } from '../InConstellation';
import { MemberList } from './MemberList';
import { openMemberSheet } from './memberSheet';

export const MembersScreen = ({ cid }: { cid: string }) => (
  <InConstellation cid={cid}>{(c) => <Members c={c} />}</InConstellation>
);

function Members({ c }: { c: ConstellationDetail }) {
  const [query, setQuery] = useState('');
  const { rows } = useColumn(720, 16);
  return (
    <AboveKeyboard style={styles.screen}>
      <NightHeader
        title={
          <Text size={17} weight="bold" numberOfLines={1} accessibilityRole="header">
            Members{' '}
            <Text size={17} weight="medium" tone="muted">
              · {c.members.length}
            </Text>
          </Text>
        }
        right={
          can(c, 'invite') && (
            <IconButton
              name="addPerson"
              label="Invite people"
              color={N.amber}
              box={44}
              onPress={() => openCxInvites(c.id)}
              style={styles.invite}
            />
          )
        }
      />
      <View style={[rows, styles.search]}>
        <SearchBox value={query} onChange={setQuery} placeholder="Search members" />
      </View>
      <MemberList
        c={c}
        query={query}
        onPick={({ user }) => openMemberSheet(c.id, user.id)}
        side={rows.paddingLeft - 8}
      />
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: N.bg },
  search: { paddingBottom: 4 },
  invite: { marginRight: -8 },
});
