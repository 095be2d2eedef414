import { StyleSheet, View } from 'react-native';
import { CallPill } from '@/calls/CallPill';
import { joinCallIn, moveCallHere, startCallIn } from '@/calls/engine/enter';
import { useCall } from '@/calls/engine/useCall';
import { JoinBar } from '@/calls/JoinBar';
import { useSession } from '@/core/session';
import { IconButton } from '@/ui/controls';
import type { ShownChat } from './shownChat';
import type { ChatCall } from './useChatCall';

type Props = { chat: ShownChat; call: ChatCall };

/** Starts a call in this chat, or leads into the one that it has. */
export function CallControls({ chat: { id, kind }, call, onRingSome }: Props & { onRingSome?: () => void }) {
  const busy = useCall((s) => s.call !== null);
  const connecting = useCall((s) => s.connecting && !s.call);
  const { running, joined, elsewhere } = call;
  if (elsewhere) {
    return (
      <View style={styles.pill}>
        <CallPill
          label="You're in this call on another device. Move it to this phone"
          text="Move here"
          disabled={busy || connecting}
          onPress={() => moveCallHere(id)}
        />
      </View>
    );
  }
  if (running && !joined) {
    // The bar below a group's header offers its call.
    if (kind === 'group') return null;
    return (
      <View style={styles.pill}>
        <CallPill
          label="Join call"
          text="Join call"
          disabled={connecting}
          onPress={() => joinCallIn(id, false)}
        />
      </View>
    );
  }
  const button = {
    box: 44,
    disabled: running !== undefined || connecting,
    onLongPress: onRingSome,
    accessibilityHint: onRingSome && 'Long-press to choose who to ring',
  };
  return (
    <>
      <IconButton {...button} name="phone" label="Voice call" onPress={() => startCallIn(id, false)} />
      <IconButton {...button} name="video" label="Video call" onPress={() => startCallIn(id, true)} />
    </>
  );
}

/** A group's call that runs without me. */
export function GroupCall({ chat: { id, members }, call: { running, joined } }: Props) {
  const me = useSession((s) => s.user);
  const busy = useCall((s) => s.call !== null || s.connecting);
  if (!running || joined) return null;
  return (
    <JoinBar
      call={running}
      people={me ? [...members, me] : members}
      onJoin={(video) => joinCallIn(id, video)}
      busy={busy}
    />
  );
}

const styles = StyleSheet.create({
  // Icons bring their own space; the pill would touch the chat's name.
  pill: { marginLeft: 6 },
});
