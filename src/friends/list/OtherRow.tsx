/*
 * Shows a person with whom there is an open request or a block, using the row that friends have
 * too. The kind picks both the words after the username and the buttons, and a press on the row
 * itself opens the profile. The buttons hand the person's id to the functions in requests, and
 * wait while something is being asked about that id.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { openProfile } from '@/navigation';
import { waitingButton } from '@/platform/buttons';
import { IconButton } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { Pill } from '../Pill';
import { acceptRequest, cancelRequest, declineRequest, unblock, useIsAsking } from '../requests';
import { PersonRow } from './PersonRow';

type Kind = 'incoming' | 'outgoing' | 'blocked';

const MORE: Record<Kind, string> = {
  incoming: ' · wants to be friends',
  outgoing: ' · request sent',
  blocked: '',
};

type Props = { kind: Kind; user: Person };

/** Somebody who isn't a friend: what is between us, and what can be done about it. */
export const OtherRow = memo(function OtherRow({ kind, user }: Props) {
  const { id, username } = user;
  const first = firstNameOf(user);
  // Kept by person and not by button: while a request is being accepted, Decline waits as well.
  const busy = useIsAsking(id);
  return (
    <PersonRow user={user} line={`@${username}${MORE[kind]}`} onPress={() => openProfile(id)}>
      <View style={styles.buttons}>
        {kind === 'incoming' && <Answers id={id} first={first} busy={busy} />}
        {kind === 'outgoing' && (
          <Pill
            label="Cancel"
            name={`Cancel request to ${first}`}
            busy={busy}
            onPress={() => cancelRequest(id)}
          />
        )}
        {kind === 'blocked' && (
          <Pill label="Unblock" name={`Unblock ${first}`} busy={busy} onPress={() => unblock(id)} />
        )}
      </View>
    </PersonRow>
  );
});

/**
 * Both buttons show only an icon, so their labels carry the name: in a list of requests, a screen
 * reader has to tell whose is answered.
 */
function Answers({ id, first, busy }: { id: string; first: string; busy: boolean }) {
  const { c } = useTheme();
  // Shared by both buttons. The radius of 22 is half of the box of 44, which makes them round, and
  // a false from busy is skipped as a style.
  const look = [styles.round, busy && styles.busy];
  return (
    <>
      <IconButton
        name="close"
        label={`Decline ${first}'s request`}
        size={20}
        box={44}
        color={c.ink2}
        {...waitingButton(busy)}
        onPress={() => declineRequest(id)}
        style={[look, { backgroundColor: c.surface }]}
      />
      <IconButton
        name="check"
        label={`Accept ${first}'s request`}
        size={22}
        box={44}
        color={c.accentInk}
        {...waitingButton(busy)}
        onPress={() => acceptRequest(id)}
        style={[look, { backgroundColor: c.accent }]}
      />
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 8 },
  round: { borderRadius: 22 },
  busy: { opacity: 0.5 },
});
