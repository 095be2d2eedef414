import type { ConstellationDetail, InviteLink } from '@/core/constellationRecords';
import { can } from '@/core/roles';
import { Text, TextButton } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useSettled } from '@/ui/useSettled';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { CurrentLink } from './CurrentLink';
import { InviteFriends } from './InviteFriends';
import { OtherLinks } from './OtherLinks';
import { type Links, useLinks } from './useLinks';

/** The ways for others into a constellation. */
export const InvitesScreen = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title="Invite">
    {(c) => (
      <SettingsScreen title={`Invite to ${c.name}`}>
        {can(c, 'invite') ? (
          <Invites key={c.id} c={c} />
        ) : (
          <Text size={15} style={{ color: N.muted }}>
            Your role can't invite people here.
          </Text>
        )}
      </SettingsScreen>
    )}
  </SettingsOf>
);

function Invites({ c }: { c: ConstellationDetail }) {
  const links = useLinks(c);
  const [current, ...others] = links.links ?? [];
  return (
    <>
      <CurrentLink {...links} />
      {others.length > 0 && <OtherLinks {...links} links={others} />}
      {current && <TurnOff link={current} turnOff={links.turnOff} />}
      <InviteFriends c={c} />
    </>
  );
}

function TurnOff({ link, turnOff }: { link: InviteLink } & Pick<Links, 'turnOff'>) {
  const settled = useSettled(link.id, true);
  return <TextButton tone="danger" label="Turn off this link" onPress={() => settled && turnOff(link)} />;
}
