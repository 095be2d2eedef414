/*
 * Lists the invites waiting for me, each as a card with a button to decline and one to join. The
 * invites come straight from the store. Declining goes back to the store by the invite's id, while
 * joining is passed up with the constellation, so that the parent can run its usual way in.
 */
import { StyleSheet, View } from 'react-native';
import type { PendingInvite } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import { declineInvite } from '@/core/stores/constellationLists';
import { useCx } from '@/core/stores/constellations';
import { plural } from '@/rules';
import { Text } from '@/ui/controls';
import { Caps } from '@/ui/night/Caps';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { Settled } from '@/ui/Settled';
import { useIsJoining } from '../joining/join';

/**
 * Takes the constellation and not the invite, as joining goes by the place itself.
 */
type Props = { onJoin: (constellation: PendingInvite['constellation']) => void };

/** Who wants me in their constellation. */
export function Invites({ onJoin }: Props) {
  const invites = useCx((s) => s.invites);
  // Nothing at all is drawn, so the caption doesn't stand above an empty space.
  if (invites.length === 0) return null;
  return (
    <View style={styles.column}>
      <Caps>Invites</Caps>
      {invites.map((invite, at) => (
        <InviteCard key={invite.id} at={at} invite={invite} onJoin={() => onJoin(invite.constellation)} />
      ))}
    </View>
  );
}

/**
 * The place in the list, counted from 0, is handed to Settled; onJoin already knows its
 * constellation.
 */
type CardProps = { invite: PendingInvite; at: number; onJoin: () => void };

/** It lets me in whoever may join otherwise. */
function InviteCard({ invite: { id, constellation, by }, at, onJoin }: CardProps) {
  const { name, memberCount } = constellation;
  // Asked by the constellation's id, so two invites to the same place are busy together. While it
  // is true, Join shows that it is busy and Decline is disabled, which keeps one from turning down
  // an invite in the middle of accepting it.
  const isJoining = useIsJoining(constellation.id);
  return (
    <Settled at={at} style={styles.card}>
      <View style={styles.head}>
        <ConstellationIcon c={constellation} size={44} />
        <View style={styles.names}>
          <Text size={16} weight="bold" numberOfLines={1}>
            {name}
          </Text>
          <Text size={14} tone="muted">
            {`${firstNameOf(by)} invited you · ${plural(memberCount, 'member')}`}
          </Text>
        </View>
      </View>
      <View style={styles.buttons}>
        <NightButton
          kind="outline"
          label="Decline"
          accessibilityLabel={`Decline, ${name}`}
          disabled={isJoining}
          onPress={() => declineInvite(id)}
          style={styles.button}
        />
        <NightButton
          kind="green"
          label="Join"
          accessibilityLabel={`Join, ${name}`}
          busy={isJoining}
          onPress={onJoin}
          style={styles.button}
        />
      </View>
    </Settled>
  );
}

/**
 * A minimum width of 0 lets the names shrink beside the icon, so a long one is cut to its line and
 * doesn't push the card wider. Both buttons take an equal half, whatever their labels.
 */
const styles = StyleSheet.create({
  column: { gap: 12, marginTop: 14 },
  card: {
    gap: 14,
    padding: 14,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: N.greenEdge,
    backgroundColor: N.card,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1, minWidth: 0, gap: 2 },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
