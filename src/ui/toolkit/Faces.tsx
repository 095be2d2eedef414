/*
 * Shows avatars of single people, with and without a status, and of groups, from made-up users.
 */
import { StyleSheet, View } from 'react-native';
import { Avatar, GroupAvatar } from '../avatars';

/**
 * The names have one, two or three words, and none has a picture. The index makes each id unique,
 * as it serves as the key.
 */
const people = ['Maya Lindqvist', 'Tom', 'Ana de Souza', 'Ren', 'Noor Haddad', 'Ivo', 'Kim Lee'].map(
  (displayName, at) => ({ id: `person-${at}`, username: `p${at}`, displayName, avatarVersion: null }),
);

/**
 * The four statuses go to the first four people, at 52 and at 80 points. The groups have seven
 * members, one and none, and the last has a photo version that stands for no real photo.
 */
export function Faces() {
  return (
    <View style={styles.row}>
      {people.map((user) => (
        <Avatar key={user.id} user={user} />
      ))}
      {(['online', 'away', 'dnd', 'offline'] as const).map((status, at) => (
        <View key={status} style={styles.row}>
          <Avatar user={people[at] ?? { id: '', displayName: '' }} size={52} status={status} />
          <Avatar user={people[at] ?? { id: '', displayName: '' }} size={80} status={status} mobile />
        </View>
      ))}
      <GroupAvatar chat={{ id: 'a', members: people, photoVersion: null }} />
      <GroupAvatar chat={{ id: 'b', members: people.slice(0, 1), photoVersion: null }} />
      <GroupAvatar chat={{ id: 'c', members: [], photoVersion: null }} />
      <GroupAvatar chat={{ id: 'd', members: people, photoVersion: 'missing' }} size={64} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, paddingHorizontal: 20 },
});
