/*
 * Lets the viewer switch the alert for one friend on or off. The switch reads its value from the
 * friends store and not from the profile, and a change is made at that friend's place in the
 * store. The server's answer may also carry a new overall mode, which goes into the privacy store
 * and can make the row disappear.
 */
import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import { firstName } from '@/core/format';
import type { ProfileView } from '@/core/records';
import { friendPlace } from '@/core/stores/people';
import { usePrivacy } from '@/core/stores/privacy';
import { useStore } from '@/core/stores/store';
import { change } from '@/core/unsaved';
import { Switch, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { inform } from '@/ui/overlays';
import { useTheme } from '@/ui/theme';

async function toggleOnlineAlert(id: string, on: boolean) {
  const result = await change(friendPlace(id), { onlineAlert: on }, () => api.setOnlineAlert(id, on));
  if (!result.ok) return inform("Couldn't change that", result.message);
  // A successful answer may come without data, or without a mode; the mode held so far then stays.
  const { mode } = result.data ?? {};
  if (mode) usePrivacy.setState({ onlineAlertsMode: mode });
}

/**
 * Whether I hear of it when a friend comes online; nothing to choose while I hear of everybody. Most don't, so it stands
 * there before that is known: it would push down what one reads.
 */
export function OnlineAlert({ friend: { id, displayName } }: { friend: ProfileView }) {
  const { c } = useTheme();
  const mode = usePrivacy((s) => s.onlineAlertsMode);
  const on = useStore((s) => s.friends.friends.find((friend) => friend.id === id)?.onlineAlert);
  // Undefined means the person isn't in the friends list or has no setting there. False is a real
  // value and keeps the row, with the switch off.
  if (mode === 'all' || on === undefined) return null;
  const title = `Notify me when ${firstName(displayName, 'they')} comes online`;
  // The texts are hidden from screen readers because the switch carries the same title as its
  // label, which would otherwise be read twice.
  return (
    <View style={[styles.row, { backgroundColor: c.surface }]}>
      <Icon name={on ? 'bell' : 'bellOff'} size={22} color={on ? c.accentText : c.ink2} />
      <View aria-hidden style={styles.texts}>
        <Text size={15} weight="medium">
          {title}
        </Text>
        <Text size={13} tone="muted">
          At most once every 30 minutes.
        </Text>
      </View>
      <Switch value={on} label={title} onChange={(wanted) => toggleOnlineAlert(id, wanted)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, borderRadius: 18, padding: 14 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
