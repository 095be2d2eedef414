/*
 * Lists the user's friends under a search field and invites them to the constellation one at a
 * time. The friends and whether they have loaded come from the store, while the query and the ids
 * invited so far are this component's own state and go when it unmounts. A row ends in a button
 * until its invite succeeds, then in the Invited mark, and for someone who is already a member in
 * neither. The outer view also reports where it lies, so that the page can scroll to it when the
 * keyboard opens.
 */
import { use, useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { cx } from '@/core/api';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { whileSignedIn } from '@/core/late';
import type { Person } from '@/core/records';
import { cxSay } from '@/core/stores/constellations';
import { useStore } from '@/core/stores/store';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { byName, findPeople, inSentence } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Loading } from '@/ui/Loading';
import { Face } from '@/ui/night/Face';
import { NightButton } from '@/ui/night/NightButton';
import { SearchBox } from '@/ui/night/NightField';
import { N } from '@/ui/night/palette';
import { DragPage } from '@/ui/reorder/edgeScroll';
import { Settled } from '@/ui/Settled';
import { useBusy } from '@/ui/useBusy';
import { Section } from '../kit/Section';

/**
 * The cut comes after members are put last: with 70 matching friends who aren't members and 5 who
 * are, the first 60 of the 70 are drawn and no member is.
 */
const SHOWN = 60;

/** Friends, one by one; those who are members already come last. */
export function InviteFriends({ c }: { c: ConstellationDetail }) {
  const friends = useStore((s) => s.friends.friends);
  const isLoaded = useStore((s) => s.synced.friends);
  const [query, setQuery] = useState('');
  // Filled only by invites made here since mounting, so a friend who was invited on an earlier
  // visit gets the button again.
  const [invited, setInvited] = useState<string[]>([]);
  const top = useTopWhileWriting();
  const members = new Set(c.members.map(({ user }) => user.id));
  const found = findPeople(byName(friends), query);
  const shown = [
    ...found.filter(({ id }) => !members.has(id)),
    ...found.filter(({ id }) => members.has(id)),
  ].slice(0, SHOWN);

  async function invite({ id }: Person) {
    const result = await whileSignedIn(cx.invite(c.id, [id]));
    // A failed invite never reaches `invited`, so the friend keeps the button and can be asked
    // again.
    if (!result.ok) return cxSay(result.message);
    haptic.success();
    // Appends to the latest ids, not to those of the render that was pressed: two invites may be
    // under way at once, and the later answer would otherwise drop the earlier id.
    setInvited((ids) => [...ids, id]);
  }

  return (
    <View onLayout={top}>
      <Section title="Invite friends">
        <SearchBox value={query} onChange={setQuery} placeholder="Search friends" />
        {shown.map((friend, at) => (
          // Whoever joins meanwhile goes to the end.
          <Settled key={friend.id} at={at} style={styles.row}>
            <Face user={friend} size={40} />
            <Text size={15} numberOfLines={2} style={styles.name}>
              <Text size={15} weight="bold">
                {inSentence(friend.displayName)}
              </Text>
              {members.has(friend.id) && (
                <Text size={13} tone="faint">
                  {'  already here'}
                </Text>
              )}
            </Text>
            {!members.has(friend.id) &&
              (invited.includes(friend.id) ? (
                <Invited />
              ) : (
                <InviteButton friend={friend} onInvite={invite} />
              ))}
          </Settled>
        ))}
        {shown.length === 0 &&
          (friends.length > 0 || isLoaded ? (
            <Text size={14} accessibilityLiveRegion="polite" tone="muted" style={styles.nobody}>
              {friends.length > 0 ? 'No friends by that name.' : 'Add friends in Quivel to invite them here.'}
            </Text>
          ) : (
            <Loading small />
          ))}
      </Section>
    </View>
  );
}

/** Brings a part to its page's top as the phone's keyboard comes: who is found stands below the field. */
function useTopWhileWriting() {
  const page = use(DragPage);
  // A ref, because a new position needs no redraw. The layout's y counts from the parent view, so
  // it fits `scrollTo` only while this part stands directly in the page's scrolled content.
  const top = useRef(0);
  const isWriting = useKeyboardHeight() > 0;
  // Depends on whether the keyboard is up and not on its height, so a keyboard that grows from 300
  // to 340 doesn't scroll the page a second time.
  useEffect(() => {
    if (isWriting) page?.current?.scrollTo({ y: top.current, animated: true });
  }, [isWriting, page]);
  return ({ nativeEvent }: LayoutChangeEvent) => {
    top.current = nativeEvent.layout.y;
  };
}

const Invited = () => (
  <View accessibilityLiveRegion="polite" style={styles.invited}>
    <Icon name="check" size={16} color={N.greenText} strokeWidth={2.4} />
    <Text size={14} weight="bold" tone="online">
      Invited
    </Text>
  </View>
);

type ButtonProps = { friend: Person; onInvite: (friend: Person) => Promise<void> };

/**
 * A component of its own so that every row has its own busy state: waiting for one friend's invite
 * doesn't hold up the other buttons.
 */
function InviteButton({ friend, onInvite }: ButtonProps) {
  const { busy, run } = useBusy();
  return (
    <NightButton
      kind="outline"
      label="Invite"
      accessibilityLabel={`Invite ${friend.displayName}`}
      busy={busy}
      onPress={() => run(() => onInvite(friend))}
    />
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1, minWidth: 0 },
  invited: { minHeight: 44, paddingHorizontal: 8, flexDirection: 'row', alignItems: 'center', gap: 6 },
  nobody: { textAlign: 'center', padding: 20 },
});
