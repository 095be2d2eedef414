/*
 * Lists the rows at the end of somebody's profile: nickname, removing, blocking or unblocking, and
 * reporting. Which of them appear follows from the relationship, from whether a nickname is being
 * edited and from whether my own account is restricted. Reporting is offered whatever the
 * relationship is.
 */
import { View } from 'react-native';
import { firstNameOf } from '@/core/format';
import type { ProfileView } from '@/core/records';
import { useSession } from '@/core/session';
import { openReport } from '@/ui/sheets';
import { block, removeFriend } from '../friendActions';
import { unblock, useIsAsking } from '../requests';
import { LinkRow } from './LinkRow';
import { useLeave } from './useLeave';
import type { Relationship } from './useRelationship';

type Props = {
  profile: ProfileView;
  relationship: Relationship;
  /** Missing while it's being edited. */
  onNickname?: () => void;
};

/** What can be done about somebody. */
export function TheirFooter({ profile, relationship, onNickname }: Props) {
  // Undefined while nobody is signed in, which counts as not restricted. A restricted account gets
  // no row for removing a friend.
  const isRestricted = useSession((s) => s.user?.restricted);
  const leave = useLeave();
  const { id, username, displayName, realName } = profile;
  const busy = useIsAsking(id);
  const isBlocked = relationship === 'blocked';

  // The profile closes once block answers that it was done. Otherwise it stays open, with the row
  // there to be tapped again.
  async function blockAndClose() {
    if (await block(profile)) leave();
  }

  // A realName beside the displayName turns the first row from giving a nickname into changing it.
  // Unblocking leaves the profile open, unlike blocking.
  return (
    <View>
      {onNickname && !isBlocked && (
        <LinkRow
          icon="pencil"
          label={realName ? 'Change nickname' : 'Give them a nickname'}
          onPress={onNickname}
        />
      )}
      {relationship === 'friend' && !isRestricted && (
        <LinkRow icon="close" label="Remove friend" busy={busy} onPress={() => removeFriend(profile)} />
      )}
      {isBlocked ? (
        <LinkRow
          icon="block"
          label={`Unblock ${firstNameOf(profile)}`}
          busy={busy}
          onPress={() => unblock(id)}
        />
      ) : (
        <LinkRow icon="block" label="Block" danger busy={busy} onPress={blockAndClose} />
      )}
      <LinkRow
        icon="flag"
        label={`Report @${username}`}
        danger
        onPress={() => openReport({ userId: id, name: displayName })}
      />
    </View>
  );
}
