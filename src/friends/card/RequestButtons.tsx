/*
 * Picks the buttons that fit the state of a friend request: answer one, take one back or send one.
 * Nothing here changes the relationship itself; it comes in as a prop, and once the lists of
 * friends have changed, other buttons or none are drawn. Accepting, declining and cancelling need
 * just the id, while a new request is given the whole profile.
 */
import { StyleSheet, View } from 'react-native';
import type { ProfileView } from '@/core/records';
import { Button } from '@/ui/controls';
import { acceptRequest, cancelRequest, declineRequest, requestFriend, useIsAsking } from '../requests';
import type { Relationship } from './useRelationship';

type Props = { profile: ProfileView; relationship: Relationship };

/** How the two of us become friends, or don't. */
export function RequestButtons({ profile, relationship }: Props) {
  const { id } = profile;
  // TheirFooter asks the same about the same id, so its rows are busy along with these buttons.
  const busy = useIsAsking(id);
  // Not disabled meanwhile: the keyboard stays where it is, and finds there what comes next.
  const look = [styles.button, busy && styles.busy];
  switch (relationship) {
    case 'incoming':
      return (
        <View style={styles.row}>
          <Button compact label="Accept" onPress={() => acceptRequest(id)} style={look} />
          <Button compact kind="secondary" label="Decline" onPress={() => declineRequest(id)} style={look} />
        </View>
      );
    case 'outgoing':
      return (
        <View style={styles.row}>
          <Button
            compact
            kind="secondary"
            label="Cancel request"
            onPress={() => cancelRequest(id)}
            style={look}
          />
        </View>
      );
    case 'stranger':
      return (
        <View style={styles.row}>
          <Button
            compact
            label="Add friend"
            icon="addPerson"
            onPress={() => requestFriend(profile)}
            style={look}
          />
        </View>
      );
    // Me, a friend or somebody blocked: no request is open there. Removing a friend and unblocking
    // are in TheirFooter.
    default:
      return null;
  }
}

/**
 * Two buttons share the row equally, and a single one fills it.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
  busy: { opacity: 0.5 },
});
