/*
 * Shows one invite and carries out what is answered to it. Joining ends in one of three ways: the
 * constellation opens, a request waits for a moderator, or it fails; the last two put their words
 * in place of the inviter's line. Until then the card stays in the store of popups, and it leaves
 * by being dropped from there: by joining, by Close or when its time is up. Decline is handed to
 * the store for invites.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeInUp, FadeOutDown, LinearTransition } from 'react-native-reanimated';
import { useTopEdges } from '@/calls/freeTop';
import { cx } from '@/core/api';
import type { CxInvite } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { firstNameOf } from '@/core/format';
import { isRefusal } from '@/core/http';
import { whileSignedIn } from '@/core/late';
import { arrive } from '@/core/stores/arriving';
import { declineInvite, refreshCards } from '@/core/stores/constellationLists';
import { dropInvitePopup } from '@/core/stores/constellations';
import { openPlace } from '@/navigation';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { plural } from '@/rules';
import { IconButton, Text } from '@/ui/controls';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { GalaxyIcon } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { useSettled } from '@/ui/Settled';
import { belowHeader } from './belowHeader';
import { useFriendAlert } from './friendAlerts';

/**
 * Counted anew from each outcome, so there is a full minute to read what joining came to.
 */
const SHOWN_MS = 60_000;

/**
 * A final outcome takes the Decline and Join buttons away; any other leaves them for a second try.
 */
type Outcome = { words: string; isFinal: boolean };

export function InviteCard({ invite }: { invite: CxInvite }) {
  const { id, constellationId, name, color, iconVersion, memberCount, by } = invite;
  const [isJoining, setIsJoining] = useState(false);
  // A ref, not state: `join` goes on after its await with the values of the render it was started
  // in, and would never see a state that changed meanwhile.
  const isClosed = useRef(false);
  /** What joining came to, where that isn't the constellation itself. */
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const isBelowAlert = useFriendAlert(({ alert }) => alert !== null);
  const isBelowPeek = useTopEdges(({ peek }) => peek > 0);
  // Above a phone's keyboard, there is more need of the room below.
  const isBelowHeader = useKeyboardHeight() === 0 && !isBelowAlert && !isBelowPeek;
  // Whatever moves the card is part of this key, as well as the invite itself. When a friend's
  // alert comes in above, for instance, the second part turns from false to true, and presses are
  // ignored until the card has settled in its new position.
  const settled = useSettled(`${id} ${isBelowAlert} ${isBelowPeek} ${isBelowHeader}`);

  useEffect(haptic.light, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what joining came to stays as long as the invite did
  useEffect(() => {
    // No time runs while the request does, so the card can't vanish before its answer. Setting
    // isJoining has already cleared the former timer through the clean-up below.
    if (isJoining) return;
    const timer = setTimeout(() => dropInvitePopup(id), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [id, isJoining, outcome]);

  async function join() {
    setIsJoining(true);
    const result = await whileSignedIn(cx.join(constellationId));
    // Success isn't yet membership: with `requested`, a moderator has still to agree, so there is
    // nothing to open and the card stays to say so.
    if (!result.ok || result.data?.requested) {
      setIsJoining(false);
      setOutcome(
        result.ok
          ? { words: `Request sent. A moderator of ${name} will let you in.`, isFinal: true }
          : { words: result.message, isFinal: isRefusal(result) },
      );
      refreshCards();
      return;
    }
    dropInvitePopup(id);
    // With its nebulas, the answer is enough to show the arrival at once. Without them, the lists
    // are fetched again instead.
    if (result.data?.constellation?.nebulas) arrive(result.data.constellation);
    else {
      haptic.success();
      refreshCards();
    }
    // Whoever has closed it went on with something else.
    if (!isClosed.current) openPlace({ constellationId, nebulaId: null });
  }

  function close() {
    // This doesn't take back a request that is under way: whoever closes the card still joins, and
    // only the opening is left out. It is set before the drop, as the card is unmounted by that.
    isClosed.current = true;
    dropInvitePopup(id);
  }

  const inviter = firstNameOf(by);
  // Decline is disabled while joining, so Close is the one button here that can drop the card
  // during a request; that's why only `close` sets isClosed.
  return (
    <Animated.View
      entering={FadeInUp.duration(320)}
      exiting={FadeOutDown.duration(200)}
      layout={LinearTransition.duration(240)}
      pointerEvents={settled ? 'auto' : 'none'}
      style={[styles.card, isBelowHeader && belowHeader]}
    >
      <View style={styles.row}>
        <GalaxyIcon size={18} />
        <Text size={12} weight="bold" tone="accent" style={styles.caption}>
          CONSTELLATION INVITE
        </Text>
        <IconButton name="close" label="Close" box={40} size={16} color={N.muted} onPress={close} />
      </View>
      <View style={styles.row}>
        <ConstellationIcon c={{ id: constellationId, name, color, iconVersion }} size={48} />
        <View style={styles.text}>
          <Text weight="bold" numberOfLines={1}>
            {name}
          </Text>
          <Text size={14} accessibilityLiveRegion="polite" tone="muted">
            {outcome?.words ?? `${inviter} invited you · ${plural(memberCount, 'member')}`}
          </Text>
        </View>
      </View>
      {!outcome?.isFinal && (
        <View style={[styles.row, styles.answers]}>
          <NightButton
            label="Decline"
            kind="outline"
            disabled={isJoining}
            onPress={() => declineInvite(id)}
            style={[styles.answer, styles.decline]}
          />
          <NightButton label="Join" kind="green" busy={isJoining} onPress={join} style={styles.answer} />
        </View>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 8,
    padding: 14,
    paddingTop: 6,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
    boxShadow: '0 0 0 1px rgba(244,122,31,0.3), 0 12px 32px rgba(0,0,0,0.45)',
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  caption: { flex: 1, letterSpacing: 0.8 },
  text: { flex: 1, minWidth: 0, gap: 2, marginLeft: 4 },
  answers: { marginTop: 6 },
  answer: { flex: 1 },
  decline: { backgroundColor: 'transparent' },
});
