import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { can } from '@/core/roles';
import { openCxInvites } from '@/navigation';
import { IconButton } from '@/ui/controls';
import { SearchBox } from '@/ui/night/NightField';
import { N } from '@/ui/night/palette';
import { MemberList } from './MemberList';
import { openMemberSheet } from './memberSheet';

/** Who is here, beside a nebula in a wide window. */
export function MemberColumn({ c }: { c: ConstellationDetail }) {
  const [query, setQuery] = useState('');
  return (
    <View style={styles.column}>
      <View style={styles.search}>
        <View style={styles.field}>
          <SearchBox value={query} onChange={setQuery} placeholder="Search members" />
        </View>
        {can(c, 'invite') && (
          <IconButton
            name="addPerson"
            label="Invite people"
            size={18}
            box={40}
            color={N.amber}
            onPress={() => openCxInvites(c.id)}
          />
        )}
      </View>
      <MemberList compact c={c} query={query} onPick={({ user }) => openMemberSheet(c.id, user.id)} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { width: 250, backgroundColor: N.side },
  search: { flexDirection: 'row', alignItems: 'center', gap: 2, padding: 10, paddingBottom: 2 },
  field: { flex: 1, minWidth: 0 },
});
