/*
 * Draws one search hit with the step that fits how the two people stand: write to a friend, wait
 * for a request already sent, or add or accept. Adding and accepting both go through `onAdd`, so
 * the owner of the list sends the request, and the row changes when the relationship does.
 */
import { StyleSheet, View } from 'react-native';
import type { UserSearchHit } from '@/core/records';
import { openDmWith } from '@/navigation';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { useRelationship } from '../card/useRelationship';
import { Pill } from '../Pill';
import { useIsAsking } from '../requests';

type Props = { person: UserSearchHit; onAdd: (person: UserSearchHit) => void };

/** Somebody whom the search found, and what can be done about them. */
export function FoundPerson({ person, onAdd }: Props) {
  const { username, displayName } = person;
  return (
    <View style={styles.row}>
      <Avatar user={person} size={48} />
      <View style={styles.names}>
        <Text weight="bold" numberOfLines={1}>
          {displayName}
        </Text>
        <Text size={14} tone="muted" numberOfLines={1}>
          @{username}
        </Text>
      </View>
      <NextStep person={person} onAdd={onAdd} />
    </View>
  );
}

function NextStep({ person, onAdd }: Props) {
  const { id, displayName } = person;
  // Looked up by id, so it holds for this person alone and other rows stay pressable.
  const busy = useIsAsking(id);
  // Until the lists are there, it's as the search found it.
  const relationship = useRelationship(id) ?? person.relationship;
  // Both spellings mean the same here, since the relationship may come from either of two sources.
  if (relationship === 'friend' || relationship === 'friends') {
    return <Pill label="Message" name={`Message ${displayName}`} onPress={() => openDmWith(id)} />;
  }
  if (relationship === 'outgoing') {
    return (
      <Text size={14} tone="muted">
        Request sent
      </Text>
    );
  }
  // Whatever is left, also a value not named here, is offered as `Add`.
  const label = relationship === 'incoming' ? 'Accept' : 'Add';
  return (
    <Pill accent label={label} name={`${label} ${displayName}`} busy={busy} onPress={() => onAdd(person)} />
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1, minWidth: 0 },
});
