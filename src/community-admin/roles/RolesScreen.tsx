/*
 * Lists the roles of a constellation by rank, opens one at a press, and lets movable ones be
 * dragged to a new place. A drop hands the whole new order of ids to rankRoles, which finds out
 * which role was moved, shows it and saves it. New roles are made from the button at the top and
 * opened at once.
 */
import { useWindowDimensions } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { can } from '@/core/roles';
import { openCxRole } from '@/navigation';
import { Text } from '@/ui/controls';
import { NightButton } from '@/ui/night/NightButton';
import { useBusy } from '@/ui/useBusy';
import { ReorderList } from '../kit/ReorderList';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { newRole } from './newRole';
import { RoleRow } from './RoleRow';
import { isMovable, ranked, rankRoles } from './ranking';

const TITLE = 'Roles';

/** Every role, the strongest first. Those below mine can be dragged. */
export const RolesScreen = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title={TITLE}>
    {(c) => <Roles c={c} />}
  </SettingsOf>
);

/** The name of a role, and a word on it. */
const TWO_LINES = 37;

function Roles({ c }: { c: ConstellationDetail }) {
  // Rows grow with the reader's text size, but not below 56: at a scale of 1 the two lines need 37
  // and get 56, at 2 they need 74 and get that.
  const { fontScale } = useWindowDimensions();
  const { busy, run } = useBusy();

  async function add() {
    // Without an id, as when the limit is reached or the request fails, the list stays open.
    const id = await run(() => newRole(c));
    if (id) openCxRole(c.id, id);
  }

  return (
    <SettingsScreen
      title={TITLE}
      right={can(c, 'manageRoles') && <NightButton label="New role" busy={busy} onPress={add} />}
    >
      <Text size={14} tone="muted">
        Higher roles outrank lower ones. People can only act on members ranked below them.
      </Text>
      <ReorderList
        rowHeight={Math.max(56, TWO_LINES * fontScale)}
        items={ranked(c.roles).map((role) => {
          const movable = isMovable(c, role);
          // For the member role, the length of the member list is the number of people; other
          // roles bring their own count.
          const people = role.kind === 'member' ? c.members.length : role.memberCount;
          const onPress = () => openCxRole(c.id, role.id);
          return {
            id: role.id,
            movable,
            onPress,
            render: () => <RoleRow role={role} movable={movable} people={people} onPress={onPress} />,
          };
        })}
        onReorder={(ids) => rankRoles(c, ids)}
      />
    </SettingsScreen>
  );
}
