/*
 * Lists who wants to join, with their note, how long ago they asked, and buttons to decline or let
 * them in. The parent asks the server and this draws what came. An answer goes out through
 * `decide`; nothing here takes the person off the list, which follows `data`.
 */
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import type { JoinRequest } from '@/core/constellationRecords';
import { wholeName } from '@/core/format';
import type { useServer } from '@/core/serverData';
import { useStore } from '@/core/stores/store';
import { timeAgo } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { NightButton } from '@/ui/night/NightButton';
import { useBusy } from '@/ui/useBusy';
import { OutsiderCard, OutsiderList } from './OutsiderList';
import { decide } from './people';

type Props = {
  cid: string;
  asked: ReturnType<typeof useServer<{ requests: JoinRequest[] }>>;
  footer?: ReactElement;
};

export const Requests = ({ cid, asked: { data, ...asked }, footer }: Props) => (
  <OutsiderList
    {...asked}
    people={data?.requests}
    nobody="Nobody's waiting to join."
    render={(request) => <Request cid={cid} request={request} />}
    footer={footer}
  />
);

function Request({ cid, request }: { cid: string; request: JoinRequest }) {
  const { user, createdAt } = request;
  // A note of nothing but spaces is empty once trimmed, and so counts as no note.
  const note = request.note?.trim();
  const isFriend = useStore((s) => s.friends.friends.some(({ id }) => id === user.id));
  const now = useNow(60_000);
  // Both buttons share this one `busy`, so while one answer is on its way the other can't be
  // given.
  const { busy, run } = useBusy();
  // Returns a handler, so that `answer(true)` below decides nothing until the button is pressed.
  const answer = (letIn: boolean) => () => run(() => decide(cid, request, letIn));
  // Parts that don't apply are false and get filtered out. A friend without a note has "Your
  // friend · No note" before the time; for a stranger with a note, the time stands alone.
  const words = [isFriend && 'Your friend', !note && 'No note', `asked ${timeAgo(createdAt, now)}`];
  return (
    <OutsiderCard user={user} line={words.filter(Boolean).join(' · ')}>
      {note && (
        <Text size={14} tone="ink2" style={styles.note}>
          “{note}”
        </Text>
      )}
      <View style={styles.buttons}>
        <NightButton
          kind="outline"
          label="Decline"
          accessibilityLabel={`Decline ${wholeName(user)}`}
          disabled={busy}
          onPress={answer(false)}
          style={styles.button}
        />
        <NightButton
          kind="green"
          label="Let in"
          accessibilityLabel={`Let in ${wholeName(user)}`}
          disabled={busy}
          onPress={answer(true)}
          style={styles.button}
        />
      </View>
    </OutsiderCard>
  );
}

const styles = StyleSheet.create({
  note: { fontStyle: 'italic' },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
