import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { markRead } from '@/communities/dashboard/cardActions';
import { NOTIFY_WORDS } from '@/communities/nebulas/nebulaSettings';
import { cx } from '@/core/api';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { doSurely } from '@/core/lostAnswers';
import { can, roleColor, topRole } from '@/core/roles';
import { useSession } from '@/core/session';
import { cxSay, useCx } from '@/core/stores/constellations';
import { leftConstellation } from '@/core/stores/leaving';
import {
  openCxAnswers,
  openCxDelete,
  openCxIntegrations,
  openCxInvites,
  openCxLiveAlerts,
  openCxLog,
  openCxMembers,
  openCxNebulas,
  openCxNotifications,
  openCxOverview,
  openCxRoles,
} from '@/navigation';
import { isMuted, plural } from '@/rules';
import type { Permission } from '@/rules/constellations';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { BoxedIcon, Card, IconBox, Row, RowDetail } from '@/ui/night/Card';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { Glyph, StarGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { confirm } from '@/ui/overlays';
import { hasChoices } from './answers/browsing';
import { SettingsOf, SettingsScreen } from './kit/SettingsScreen';

type Props = { c: ConstellationDetail };

/** The way to everything that I may change of a constellation, and of my own place in it. */
export const SettingsMenu = ({ cid }: { cid: string }) => (
  <SettingsOf close cid={cid} title="Settings">
    {(c) => (
      <SettingsScreen close title="">
        <Head c={c} />
        <Administration c={c} />
        {(can(c, 'manageConstellation') || can(c, 'deleteMessages')) && (
          <Card>
            <Row
              last
              disabled
              icon={<BoxedIcon name="shield" />}
              label="AutoMod"
              detail="Manage AutoMod on a computer"
            />
          </Card>
        )}
        <Mine c={c} />
        {c.me.owner && (
          <>
            <Card>
              <Row
                last
                danger
                icon={<BoxedIcon danger name="trash" />}
                label="Delete constellation"
                onPress={() => openCxDelete(c.id)}
              />
            </Card>
            <Text size={12} tone="faint" style={styles.note}>
              Deleting asks you to type the name. Only the Owner sees this.
            </Text>
          </>
        )}
      </SettingsScreen>
    )}
  </SettingsOf>
);

function Head({ c }: Props) {
  const me = useSession((s) => s.user?.id ?? '');
  const role = topRole(c, me);
  // Chosen by the first letter, not by sound: "Admin" gives "an Admin" and "Moderator" gives "a
  // Moderator". The Owner's line doesn't use it.
  const article = /^[aeiou]/i.test(role.name) ? 'an' : 'a';
  return (
    <View style={styles.head}>
      <ConstellationIcon c={c} size={56} />
      <View style={styles.names}>
        <Text display size={22} numberOfLines={1} accessibilityRole="header">
          {c.name}
        </Text>
        <Text size={14} weight="medium" style={{ color: roleColor(role) }}>
          {c.me.owner ? "You're the Owner" : `You're ${article} ${role.name}`}
        </Text>
      </View>
    </View>
  );
}

/**
 * One row of the administration card, with the rule for who sees it.
 */
type Place = {
  label: string;
  icon: ReactNode;
  /**
   * A short text at the end of the row, such as a count; left out where there is nothing to count.
   */
  detail?: string;
  /** Any of these opens it. */
  needs: Permission[];
  /**
   * Takes the id when pressed, so the openers from navigation can be listed as they are.
   */
  open: (cid: string) => void;
};

/**
 * One element used by two cards; React elements are immutable, so sharing it is fine.
 */
const star = (
  <IconBox>
    <StarGlyph size={18} color={N.ink2} />
  </IconBox>
);

/**
 * The order here is the order on screen. Labels must be unique, since Administration uses them as
 * keys and to find the last row. Waiting requests take the place of the member count: with 40
 * members and 2 requests the Members row tells of the requests, and with none it shows 40.
 */
const placesOf = ({ nebulas, roles, members, pendingRequests }: ConstellationDetail): Place[] => [
  {
    label: 'Overview',
    icon: <BoxedIcon name="info" />,
    needs: ['manageConstellation'],
    open: openCxOverview,
  },
  {
    label: 'Nebulas & categories',
    icon: star,
    detail: `${nebulas.length}`,
    needs: ['manageNebulas'],
    open: openCxNebulas,
  },
  {
    label: 'Roles',
    icon: <BoxedIcon name="shield" />,
    detail: `${roles.length}`,
    needs: ['manageRoles'],
    open: openCxRoles,
  },
  {
    label: 'Members',
    icon: <BoxedIcon name="friends" />,
    detail: pendingRequests > 0 ? plural(pendingRequests, 'request') : `${members.length}`,
    needs: ['approveRequests', 'ban', 'timeoutKick'],
    open: openCxMembers,
  },
  { label: 'Invites', icon: <BoxedIcon name="addPerson" />, needs: ['invite'], open: openCxInvites },
  {
    label: 'Moderation log',
    icon: <BoxedIcon name="clock" />,
    needs: ['deleteMessages', 'timeoutKick', 'ban', 'muteVoice', 'manageRoles', 'manageConstellation'],
    open: openCxLog,
  },
  {
    label: 'Integrations',
    icon: (
      <IconBox>
        <Glyph name="external" color={N.ink2} />
      </IconBox>
    ),
    needs: ['manageConstellation'],
    open: openCxIntegrations,
  },
  {
    label: 'Live alerts',
    icon: <BoxedIcon name="live" />,
    needs: ['manageConstellation'],
    open: openCxLiveAlerts,
  },
];

function Administration({ c }: Props) {
  // One matching permission is enough: somebody who may only ban sees Members and the Moderation
  // log, but not Roles. Filtering comes before drawing, so that the last flag falls on the last
  // row that is really shown.
  const places = placesOf(c).filter(({ needs }) => needs.some((right) => can(c, right)));
  // Without this, a member with no such permission would get an empty card.
  if (places.length === 0) return null;
  return (
    <Card>
      {places.map(({ label, icon, detail, open }) => (
        <Row
          key={label}
          chevron
          last={label === places.at(-1)?.label}
          icon={icon}
          label={label}
          detail={detail}
          onPress={() => open(c.id)}
        />
      ))}
    </Card>
  );
}

/** What every member may change, for themselves alone. */
function Mine({ c }: Props) {
  // The detail isn't asked for unread counts; they are kept on the card. The selector returns the
  // stored card itself, so this part redraws when that card is replaced, not at every change of
  // the store.
  const card = useCx((s) => s.cards.find(({ id }) => id === c.id));
  // Without a card there is nothing known to be unread, and the row for reading everything is
  // disabled.
  const hasNews = !!card && (card.unreadCount > 0 || card.mentionCount > 0);

  async function readAll() {
    // The success message is only for a call that went through; otherwise this function ends
    // without a word.
    if (!(await markRead(c.id))) return;
    haptic.success();
    cxSay('Everything is read.');
  }

  // The last two rows exclude each other: the Owner gets the invitation and everyone else gets
  // leaving. So exactly one row carries the last flag, and the Owner is offered no way to leave
  // here.
  return (
    <Card>
      <Row
        chevron
        icon={<BoxedIcon name="bell" />}
        label="Notifications"
        detail={<Level c={c} />}
        onPress={() => openCxNotifications(c.id)}
      />
      {hasChoices(c) && (
        <Row chevron icon={star} label="Your answers & nebulas" onPress={() => openCxAnswers(c.id)} />
      )}
      <Row
        icon={<BoxedIcon name="checkDouble" />}
        label="Mark everything read"
        disabled={!hasNews}
        onPress={readAll}
      />
      {!c.me.owner && (
        <Row
          last
          danger
          icon={<BoxedIcon danger name="logout" />}
          label={`Leave ${c.name}`}
          onPress={() => leave(c)}
        />
      )}
      {c.me.owner && (
        <Row
          last
          chevron
          icon={<BoxedIcon name="link" />}
          label="Invite people"
          onPress={() => openCxInvites(c.id)}
        />
      )}
    </Card>
  );
}

function Level({ c: { me } }: Props) {
  // A running mute hides the level: with notify at 'all' and a mute still on, the row reads
  // "Muted", and the level's word returns once the mute is over. A record without notifications
  // counts as not muted.
  const muted = isMuted(me.notifications ?? { mutedUntil: null }, useNow());
  return <RowDetail>{muted ? 'Muted' : NOTIFY_WORDS[me.notify]}</RowDetail>;
}

/**
 * Asks first, then leaves on the server, and only then clears up on this device. The id and name
 * are taken from the detail at the start, so the last message doesn't depend on the constellation
 * still being stored.
 */
async function leave({ id, name, visibility }: ConstellationDetail) {
  // The warning depends on how one could return: a constellation with visibility 'invite' needs a
  // new invite, any other can be joined again.
  const sure = await confirm({
    title: `Leave ${name}?`,
    message: visibility === 'invite' ? "You'll need a new invite to come back." : 'You can join again later.',
    confirmLabel: 'Leave',
    danger: true,
  });
  if (!sure) return;
  const result = await doSurely(() => cx.leave(id));
  // A failed call must stop here, or the device would treat me as gone while the server still has
  // me as a member.
  if (!result.ok) return cxSay(result.message);
  leftConstellation(id);
  cxSay(`You left ${name}.`);
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 14, paddingBottom: 4 },
  names: { flex: 1, minWidth: 0, gap: 2 },
  note: { textAlign: 'center' },
});
