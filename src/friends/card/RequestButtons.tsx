import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import type { ApiResult } from '@/core/http';
import type { ProfileView } from '@/core/records';
import { Button } from '@/ui/controls';
import type { Asking } from './useAsking';
import type { Relationship } from './useRelationship';

type Props = { profile: ProfileView; relationship: Relationship; asking: Asking };

type Choice = { label: string; call: () => Promise<ApiResult>; failure: string; isMain?: boolean };

/** How one becomes friends with them, or doesn't. */
export function RequestButtons({ profile: { id, username }, relationship, asking }: Props) {
  const remove = () => api.removeFriendRequest(id);
  const choices: { [Kind in Relationship]?: Choice[] } = {
    incoming: [
      { label: 'Accept', call: () => api.acceptFriendRequest(id), failure: "Couldn't accept", isMain: true },
      { label: 'Decline', call: remove, failure: "Couldn't decline" },
    ],
    outgoing: [{ label: 'Cancel request', call: remove, failure: "Couldn't cancel" }],
    stranger: [
      {
        label: 'Add friend',
        call: () => api.sendFriendRequest(username),
        failure: "Couldn't send the request",
        isMain: true,
      },
    ],
  };
  const offered = choices[relationship];
  return (
    offered && (
      <View style={styles.row}>
        {offered.map(({ label, call, failure, isMain }) => (
          <Button
            key={label}
            compact
            label={label}
            kind={isMain ? 'primary' : 'secondary'}
            icon={label === 'Add friend' ? 'addPerson' : undefined}
            busy={asking.pressed === label}
            disabled={asking.busy}
            onPress={() => asking.ask(label, call, failure)}
            style={styles.button}
          />
        ))}
      </View>
    )
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
