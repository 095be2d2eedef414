/*
 * Turns a friend into a PersonRow with buttons to write, call and open the menu. Presence and
 * stream come from their stores by the friend's id, and a clock redraws the row so that its text
 * keeps up with the time.
 */
import { memo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { startCallWith } from '@/calls/engine/enter';
import { firstNameOf } from '@/core/format';
import type { Friend } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { openDmWith } from '@/navigation';
import { onMobile, presenceLine, siteName } from '@/rules';
import { useNow } from '@/ui/clocks';
import { IconButton } from '@/ui/controls';
import { paneWidth, useWide } from '@/ui/layout';
import { friendMenu } from '../friendActions';
import { useFriendsLive } from '../friendsLive';
import { PersonRow } from './PersonRow';

/** Below this width of the list, there is no room for every button. */
const ROOMY = 360;

function useIsRoomy() {
  // In the wide layout the list has only its pane, so that width counts and not the window's.
  // Exactly 360 is still roomy.
  const { width } = useWindowDimensions();
  return (useWide() ? paneWidth(width) : width) >= ROOMY;
}

/** It reads by itself who is there and streaming, so that a change draws this row and no other. */
export const FriendRow = memo(function FriendRow({ friend }: { friend: Friend }) {
  const { id, username } = friend;
  // The store knows best. What came with the friend stands in until the store has a presence for
  // this id.
  const presence = useStore((s) => s.presence[id]) ?? friend.presence;
  const stream = useFriendsLive((s) => s.live[id]);
  const isRoomy = useIsRoomy();
  const now = useNow(60_000);
  // A stream goes before presence. Empty texts fall through as well: a stream without a title
  // names its site, and a friend without a presence line shows their username.
  const line = stream
    ? stream.title || `Live on ${siteName(stream.source)}`
    : presenceLine(presence, now) || `@${username}`;
  const first = firstNameOf(friend);
  const menu = () => friendMenu(friend);
  // A narrow list can do without the message button, since pressing the row opens the same chat.
  return (
    <PersonRow
      user={friend}
      line={line}
      status={presence?.status ?? 'offline'}
      mobile={onMobile(presence)}
      live={stream !== undefined}
      onPress={() => openDmWith(id)}
      onMenu={menu}
    >
      <View style={styles.buttons}>
        {isRoomy && (
          <IconButton name="chatsLine" label={`Message ${first}`} box={44} onPress={() => openDmWith(id)} />
        )}
        <IconButton name="phone" label={`Call ${first}`} box={44} onPress={() => startCallWith(id, false)} />
        <IconButton name="more" label={`More options for ${first}`} box={44} onPress={menu} />
      </View>
    </PersonRow>
  );
});

/** Their icons end where everything else does. */
const styles = StyleSheet.create({ buttons: { flexDirection: 'row', marginLeft: -8, marginRight: -11 } });
