import { View } from 'react-native';
import { api } from '@/core/api';
import type { ProfileView } from '@/core/records';
import { useSession } from '@/core/session';
import { goBack } from '@/ui/Screen';
import { openReport } from '@/ui/sheets';
import { block, firstNameOf, removeFriend } from '../friendActions';
import { LinkRow } from './LinkRow';
import type { Asking } from './useAsking';
import type { Relationship } from './useRelationship';

type Props = {
  profile: ProfileView;
  relationship: Relationship;
  asking: Asking;
  /** Missing while it's being edited. */
  onNickname?: () => void;
};

/** What can be done about somebody. */
export function TheirFooter({ profile, relationship, asking, onNickname }: Props) {
  const isRestricted = useSession((s) => s.user?.restricted);
  const { id, username, displayName, realName } = profile;
  const isBlocked = relationship === 'blocked';
  const unblock = `Unblock ${firstNameOf(profile)}`;

  async function blockAndClose() {
    if (await asking.run(() => block(profile))) goBack();
  }

  return (
    <View>
      {onNickname && !isBlocked && (
        <LinkRow
          icon="pencil"
          label={realName === null ? 'Give them a nickname' : 'Change nickname'}
          onPress={onNickname}
        />
      )}
      {relationship === 'friend' && !isRestricted && (
        <LinkRow icon="close" label="Remove friend" onPress={() => asking.run(() => removeFriend(profile))} />
      )}
      {isBlocked ? (
        <LinkRow
          icon="block"
          label={unblock}
          onPress={() => asking.ask(unblock, () => api.unblockUser(id), "Couldn't unblock")}
        />
      ) : (
        <LinkRow icon="block" label="Block" danger onPress={blockAndClose} />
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
