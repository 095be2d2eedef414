/*
 * Puts a constellation's members, its join requests and its bans behind tabs, the last two just
 * for those who have the right to them. `People` asks for both lists itself, whichever tab is
 * open, so that the tabs' names can carry counts, and hands the results down. `Everyone` searches
 * the members and opens the sheet for somebody's roles. The owner finds the transfer of ownership
 * as a footer beneath whichever list is shown.
 */
import { type ReactElement, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { MemberList } from '@/communities/members/MemberList';
import { openMemberSheet } from '@/communities/members/memberSheet';
import { RolesSheet } from '@/communities/members/RolesSheet';
import { cx } from '@/core/api';
import type { ConstellationDetail, ConstellationMember } from '@/core/constellationRecords';
import { wholeName } from '@/core/format';
import { can, isGiven, memberOf, outranks } from '@/core/roles';
import { askAgain, useServer } from '@/core/serverData';
import { useSession } from '@/core/session';
import { Card } from '@/ui/night/Card';
import { NightButton } from '@/ui/night/NightButton';
import { SearchBox } from '@/ui/night/NightField';
import { Segmented, type SegmentOption } from '@/ui/night/Segmented';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { isMovable } from '../roles/ranking';
import { Bans } from './Bans';
import { Ownership } from './Ownership';
import { bansOf, requestsOf } from './people';
import { Requests } from './Requests';

const TITLE = 'Members';

/** Who is in, who wants to be, and who may not. */
export const MembersSettings = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title={TITLE}>
    {(c) => <People key={c.id} c={c} />}
  </SettingsOf>
);

type Tab = 'requests' | 'everyone' | 'bans';

/**
 * Keyed by the constellation's id above, so the tab and the remembered counts start afresh for
 * another one.
 */
function People({ c }: { c: ConstellationDetail }) {
  const { id: cid, pendingRequests, members } = c;
  const mayApprove = can(c, 'approveRequests');
  const mayBan = can(c, 'ban');
  const requests = useServer(requestsOf(cid), mayApprove ? () => cx.requests(cid) : undefined);
  const bans = useServer(bansOf(cid), mayBan ? () => cx.bans(cid) : undefined);
  // Whoever asked, came or went since then.
  const people = `${pendingRequests} ${members.length}`;
  // The counts as they stood when the lists were last asked for. Starting from the present ones
  // keeps the effect's first run from asking a second time.
  const before = useRef(people);
  useEffect(() => {
    // Letting somebody in may turn `2 10` into `1 11`. As one string the counts compare by value,
    // and both lists are asked for again, whichever number moved.
    if (people === before.current) return;
    before.current = people;
    askAgain(requestsOf(cid));
    askAgain(bansOf(cid));
  }, [cid, people]);

  // Read on the first render alone: it opens at the requests if some are waiting, and a request
  // that comes later doesn't pull the reader away from another tab.
  const [tab, setTab] = useState<Tab>(mayApprove && pendingRequests > 0 ? 'requests' : 'everyone');
  // Three bans give "Bans · 3"; none, or a list that hasn't come yet, gives plain "Bans".
  const named = (name: string, list: unknown[] = []) => (list.length > 0 ? `${name} · ${list.length}` : name);
  // "Everyone" needs no right. For somebody with neither right it's the single tab, and the switch
  // is hidden.
  const tabs: SegmentOption<Tab>[] = [
    ...(mayApprove
      ? [{ id: 'requests' as const, name: named('Requests', requests.data?.requests), flex: 1.3 }]
      : []),
    { id: 'everyone', name: 'Everyone' },
    ...(mayBan ? [{ id: 'bans' as const, name: named('Bans', bans.data?.bans) }] : []),
  ];
  // A right can be taken from me while I look.
  const shown = tabs.some(({ id }) => id === tab) ? tab : 'everyone';
  const footer = c.me.owner ? <Ownership c={c} /> : undefined;

  return (
    <SettingsScreen title={TITLE} scroll={false}>
      <View style={styles.column}>
        {tabs.length > 1 && (
          <Card>
            <Segmented label="Show" options={tabs} value={shown} onChange={setTab} />
          </Card>
        )}
        {shown === 'requests' && <Requests cid={cid} asked={requests} footer={footer} />}
        {shown === 'everyone' && <Everyone c={c} footer={footer} />}
        {shown === 'bans' && <Bans cid={cid} asked={bans} footer={footer} />}
      </View>
    </SettingsScreen>
  );
}

type EveryoneProps = { c: ConstellationDetail; footer?: ReactElement };

function Everyone({ c, footer }: EveryoneProps) {
  const myId = useSession((s) => s.user?.id ?? '');
  const [query, setQuery] = useState('');
  const [inRoles, setInRoles] = useState<string | null>(null);
  const given = c.roles.filter(isGiven);
  const mayGive = given.some((role) => isMovable(c, role));
  // Found anew in `c` on each render, where `inRoles` holds just the id, so the open sheet follows
  // changes to that member.
  const edited = memberOf(c, inRoles ?? '');
  // The sheet doesn't come back with whoever joins again.
  if (inRoles && !edited) setInRoles(null);

  function rolesButton({ user, roleIds }: ConstellationMember) {
    if (!mayGive || !(outranks(c, myId, user.id) || (c.me.owner && user.id === myId))) return null;
    // Counted among `given`, so an id in `roleIds` that isn't one of those roles adds nothing to
    // the number.
    const held = given.filter(({ id }) => roleIds.includes(id)).length;
    return (
      <NightButton
        kind="quiet"
        label={held > 0 ? `Roles · ${held}` : 'Roles'}
        accessibilityLabel={`Roles for ${wholeName(user)}`}
        onPress={() => setInRoles(user.id)}
      />
    );
  }

  return (
    <>
      <SearchBox value={query} onChange={setQuery} placeholder="Search members" />
      <View style={styles.list}>
        <MemberList
          c={c}
          query={query}
          onPick={({ user }) => openMemberSheet(c.id, user.id)}
          trailing={rolesButton}
          footer={footer && <View style={styles.footer}>{footer}</View>}
        />
      </View>
      {edited && <RolesSheet c={c} m={edited} onClose={() => setInRoles(null)} />}
    </>
  );
}

const styles = StyleSheet.create({
  column: {
    flex: 1,
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    paddingHorizontal: 16,
    paddingTop: 4,
    gap: 12,
  },
  // Its faces begin where all else does, and the buttons beside them end there: only the rows have an edge of their own.
  list: { flex: 1, marginLeft: -16, marginRight: -8 },
  footer: { marginLeft: 8 },
});
