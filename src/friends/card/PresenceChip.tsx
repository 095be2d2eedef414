/*
 * Puts a presence into words: a chip with the status, and under it a line for the game being
 * played. The chip takes the online colours only for the status "online"; the others share the
 * plain surface.
 */
import { StyleSheet, View } from 'react-native';
import { longDate } from '@/core/format';
import type { Presence } from '@/core/records';
import { activityLine, mobileLabel, playing, STATUS_LABEL } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

/** Whether somebody is there, what they say of it, and what they play. */
export function PresenceChip({ presence }: { presence: Presence }) {
  const { c } = useTheme();
  const isOnline = presence.status === 'online';
  return (
    <View style={styles.column}>
      <View style={[styles.chip, { backgroundColor: isOnline ? c.onlineSoft : c.surface }]}>
        <Text size={14} weight="medium" tone={isOnline ? 'online' : 'ink2'}>
          {presenceText(presence)}
        </Text>
      </View>
      <Playing presence={presence} />
    </View>
  );
}

/**
 * Offline goes first and leaves out the status text: it gives the date last seen, or the plain
 * label if none is known. Otherwise the mobile label wins over the general one, and a status text
 * follows it: the label, a dot, then "studying".
 */
function presenceText(presence: Presence) {
  const { status, statusText, lastSeenAt } = presence;
  if (status === 'offline') return lastSeenAt ? `Last seen ${longDate(lastSeenAt)}` : STATUS_LABEL.offline;
  const label = mobileLabel(presence) ?? STATUS_LABEL[status];
  return statusText ? `${label} · ${statusText}` : label;
}

function Playing({ presence }: { presence: Presence }) {
  const { c } = useTheme();
  // The clock is asked for with a step of 60,000 ms, one minute, so a line that depends on the
  // time can move on while it stands there. Without an activity nothing is drawn.
  const now = useNow(60_000);
  const activity = playing(presence);
  return (
    activity && (
      <View style={styles.playing}>
        <Icon name="gamepad" size={18} color={c.muted} />
        <Text size={14} tone="ink2" style={styles.fill}>
          {activityLine(activity, now)}
        </Text>
      </View>
    )
  );
}

const styles = StyleSheet.create({
  column: { gap: 8, alignItems: 'flex-start' },
  chip: {
    maxWidth: '100%',
    minHeight: 32,
    borderRadius: 16,
    paddingHorizontal: 12,
    paddingVertical: 6,
    justifyContent: 'center',
  },
  playing: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 8 },
  fill: { flexShrink: 1, minWidth: 0 },
});
