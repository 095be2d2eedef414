/*
 * Shows a constellation's current invite link, its other links and the friends who can be invited,
 * once the constellation is loaded and the user's role allows inviting. The links are requested by
 * `Invites`, so a user without the permission causes no such request.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { can } from '@/core/roles';
import { Text } from '@/ui/controls';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { CurrentLink } from './CurrentLink';
import { InviteFriends } from './InviteFriends';
import { OtherLinks } from './OtherLinks';
import { useLinks } from './useLinks';

/** The ways for others into a constellation. */
export const InvitesScreen = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title="Invite">
    {(c) => (
      <SettingsScreen title={`Invite to ${c.name}`}>
        {can(c, 'invite') ? (
          <Invites key={c.id} c={c} />
        ) : (
          <Text size={15} tone="muted">
            Your role can't invite people here.
          </Text>
        )}
      </SettingsScreen>
    )}
  </SettingsOf>
);

function Invites({ c }: { c: ConstellationDetail }) {
  const links = useLinks(c);
  // Before the links have come this is empty, as it is with a single link, and the section for
  // other links is left out.
  const others = links.links?.slice(1) ?? [];
  return (
    <>
      <CurrentLink {...links} />
      {others.length > 0 && <OtherLinks {...links} links={others} />}
      <InviteFriends c={c} />
    </>
  );
}
