/*
 * A sheet that offers people for the call, keeps the picks and sends them off with addPeople.
 * AddToCall holds the picked ids and, while a request runs, the call and chat as they were at the
 * tap. Choice works out the rows, the limit and the button from these and the stores at each
 * render, and useAdding closes the sheet or shows the refusal. Picks are filtered anew against who
 * is on offer, so an outdated id does no harm before it is cleared.
 */
import { LegendList } from '@legendapp/list/react-native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Call, Conversation, Person } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { toggled } from '@/core/toggled';
import { byName, GROUP_MAX } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { BottomSheet } from '@/ui/BottomSheet';
import { Button, Notice, SectionLabel, Text } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { Settled } from '@/ui/Settled';
import { Skeleton } from '@/ui/Skeleton';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useIsThere } from '@/ui/useIsThere';
import { addPeople } from '../engine/members';
import { useCall } from '../engine/useCall';
import { PickRow } from '../PickRow';
import { useCallChat, useMyId } from './callFacts';

/** Brings more people into the call. */
export function AddToCall({ onClose }: { onClose: () => void }) {
  // Both hooks run at each render, also while asked is in use: a refusal then falls back to the
  // present state at once.
  const now: Place = { call: useCall((s) => s.call), chat: useCallChat() };
  // Adding somebody moves a direct call into a group: its people needn't show for the blink until the sheet closes.
  const [asked, setAsked] = useState<Place | null>(null);
  const [selected, setSelected] = useState<string[]>([]);
  // While a request runs, the kept pair wins over the live one, so the sheet also outlasts a call
  // or chat that disappears meanwhile. That asked isn't null doubles as the busy flag.
  const { call, chat } = asked ?? now;
  if (!call || !chat) return null;
  return (
    <BottomSheet unsaved={selected.length > 0} label="Add people to call" onClose={onClose}>
      <Choice
        call={call}
        chat={chat}
        selected={selected}
        setSelected={setSelected}
        busy={asked !== null}
        setBusy={(busy) => setAsked(busy ? now : null)}
        onDone={onClose}
      />
    </BottomSheet>
  );
}

type Place = { call: Call | null; chat: Conversation | undefined };
type ChoiceProps = {
  call: Call;
  chat: Conversation;
  selected: string[];
  setSelected: (ids: string[]) => void;
  busy: boolean;
  setBusy: (busy: boolean) => void;
  onDone: () => void;
};
/**
 * The two kinds are told apart by whether there is a heading. The key serves the list in both: the
 * heading's own text or the person's id.
 */
type Row = { key: string; heading: string } | { key: string; person: Person; state: RowState };
type RowState = 'ringing' | 'chosen' | 'free' | 'full';

function Choice({ call, chat, selected, setSelected, busy, setBusy, onDone }: ChoiceProps) {
  const bottom = useSheetFoot();
  const isGroup = chat.kind === 'group';
  const { absent, friends } = useOffered(call, chat);
  const { error, setError, add } = useAdding(setBusy, onDone);
  const isLoaded = useStore((s) => s.synced.friends);

  // Whoever is being rung still appears among the absent, since only joined members are left out
  // there.
  const isRinging = (id: string) => call.members.some((m) => m.userId === id && m.state === 'ringing');
  // Somebody else may have rung or added them meanwhile.
  const picked = selected.filter((id) => !isRinging(id) && [...absent, ...friends].some((p) => p.id === id));
  const isFriend = (id: string) => friends.some((friend) => friend.id === id);
  // Only friends from outside take a new place. Absent members are already counted in the group.
  const newcomers = picked.filter(isFriend).length;
  // A direct call will become a group that starts with its two people. If a group has three places
  // left, the third picked friend makes it full.
  const isFull = newcomers >= GROUP_MAX - (isGroup ? chat.memberCount : 2);

  const rowOf = (person: Person): Row => {
    const { id } = person;
    // The order matters: ringing beats a pick, and a pick beats a full group, so that a chosen
    // friend can still be taken back. Absent members stay free in a full group, as they need no
    // new place.
    const state = isRinging(id)
      ? 'ringing'
      : picked.includes(id)
        ? 'chosen'
        : isFull && isFriend(id)
          ? 'full'
          : 'free';
    return { key: id, person, state };
  };
  // An empty list gets no heading. In a direct call nobody is absent and the friends stand alone,
  // so they need none either.
  const under = (heading: string, people: Person[]) =>
    people.length > 0 && isGroup ? [{ key: heading, heading }, ...people.map(rowOf)] : people.map(rowOf);
  const rows: Row[] = [...under('In this group', absent), ...under('Your friends', friends)];

  const toggle = (id: string) => {
    setError(null);
    // Starts from the filtered picks, not from the stored ones, so ids that have dropped out are
    // gone for good after the next tap.
    setSelected(toggled(picked, id));
  };

  // Scrolls along as the list's header when there are rows, and stands above the placeholder or
  // the text when there are none.
  const head = (
    <View style={styles.head}>
      <Text display size={22} accessibilityRole="header">
        Add people to call
      </Text>
      <Text tone="muted" size={14}>
        {isGroup
          ? "They'll be rung. Friends who aren't in the group join it too."
          : "You'll all carry on in a new group call. Nobody gets cut off."}
      </Text>
    </View>
  );

  // Rows show as soon as there are any. Only an empty list asks whether the friends have been
  // loaded: before that it shows a skeleton, afterwards the reason why nobody is on offer.
  return (
    <View style={[styles.body, { paddingBottom: bottom + 16 }]}>
      {rows.length === 0 && head}
      {rows.length > 0 ? (
        <LegendList
          // In large text it would leave the rows no room.
          ListHeaderComponent={head}
          data={rows}
          extraData={toggle}
          keyExtractor={keyOf}
          renderItem={renderRow}
          estimatedItemSize={64}
          recycleItems={false}
          style={styles.list}
        />
      ) : !isLoaded ? (
        <View style={styles.list}>
          <Skeleton kind="friends" />
        </View>
      ) : (
        <Text tone="muted" style={[styles.list, styles.nobody]}>
          {isGroup
            ? 'Everyone in the group is already here, and all your friends are in it.'
            : 'Add some friends first, then you can bring them into calls.'}
        </Text>
      )}
      <View style={styles.foot}>
        {error !== null && <Notice>{error}</Notice>}
        {isFull && (
          <Text tone="muted" size={14} style={styles.centred}>
            That's the most a group can have ({GROUP_MAX} people).
          </Text>
        )}
        <Button
          label={buttonLabel(picked.length, isGroup && newcomers === 0)}
          disabled={picked.length === 0}
          busy={busy}
          onPress={() => add(picked)}
        />
      </View>
    </View>
  );
}

/** Adds people, and tells of a refusal also when the sheet was closed meanwhile. */
function useAdding(setBusy: (busy: boolean) => void, onDone: () => void) {
  const [error, setError] = useState<string | null>(null);
  const isThere = useIsThere();

  async function add(userIds: string[]) {
    // Has to come before the wait: it keeps the call and chat that the sheet goes on showing while
    // the server moves them.
    setBusy(true);
    const problem = await addPeople(userIds);
    // The sheet may have closed during the wait. Then its own notice can't be seen, and a refusal
    // needs a dialog; success needs no word.
    if (!isThere()) {
      if (problem !== null) await inform("Couldn't add them to the call", problem);
    } else if (problem === null) {
      // Busy stays set here, so the kept pair is shown until the sheet is gone.
      onDone();
    } else {
      setBusy(false);
      setError(problem);
    }
  }
  return { error, setError, add };
}

/** Those of the group who aren't in the call, and the user's other friends. */
function useOffered(call: Call, chat: Conversation) {
  const meId = useMyId();
  const friends = useStore((s) => s.friends.friends);
  // Only joined members count as being in the call; those who ring or have left remain on offer to
  // the group.
  const joined = new Set(call.members.filter((m) => m.state === 'joined').map((m) => m.userId));
  // In a chat without a partner this puts undefined into the set, which matches no friend's id.
  const inChat = new Set([meId, chat.partner?.id, ...chat.members.map(({ id }) => id)]);
  return {
    absent: chat.kind === 'group' ? chat.members.filter(({ id }) => id !== meId && !joined.has(id)) : [],
    friends: byName(friends).filter(({ id }) => !inChat.has(id)),
  };
}

/**
 * onlyRings holds in a group while no friend from outside is picked. Two absent members give "Ring
 * 2 people", one of them with a friend gives "Add 2 people". With nothing picked, a direct call
 * shows "Add to call" on a disabled button.
 */
function buttonLabel(count: number, onlyRings: boolean) {
  if (!onlyRings) return count < 2 ? 'Add to call' : `Add ${count} people`;
  if (count === 0) return 'Pick people to add';
  return count === 1 ? 'Ring' : `Ring ${count} people`;
}

const keyOf = ({ key }: Row) => key;

/**
 * extraData carries Choice's toggle. It is a new function at each render, which tells the list to
 * draw its rows again and lets a tap work on the latest picks.
 */
type RowProps = { item: Row; index: number; extraData: (id: string) => void };

const renderRow = ({ item, index, extraData }: RowProps) =>
  'heading' in item ? (
    <SectionLabel>{item.heading}</SectionLabel>
  ) : (
    <Settled at={index}>
      <PickRow
        label={item.person.displayName}
        detail={`@${item.person.username}`}
        picked={item.state === 'chosen'}
        ringing={item.state === 'ringing'}
        disabled={item.state === 'full'}
        onPress={() => extraData(item.person.id)}
      >
        <Avatar user={item.person} size={44} />
      </PickRow>
    </Settled>
  );

const styles = StyleSheet.create({
  body: { height: 520, flexShrink: 1 },
  head: { gap: 6, paddingHorizontal: 20, paddingBottom: 8 },
  list: { flex: 1 },
  nobody: { textAlign: 'center', padding: 32 },
  foot: { gap: 8, paddingHorizontal: 20, paddingTop: 12 },
  centred: { textAlign: 'center' },
});
