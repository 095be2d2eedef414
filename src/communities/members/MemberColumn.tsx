import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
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
        <SearchBox value={query} onChange={setQuery} placeholder="Search members" />
      </View>
      <MemberList compact c={c} query={query} onPick={({ user }) => openMemberSheet(c.id, user.id)} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { width: 250, backgroundColor: N.side },
  search: { padding: 10, paddingBottom: 2 },
});
