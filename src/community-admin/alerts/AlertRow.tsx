import { StyleSheet, View } from 'react-native';
import { integrations } from '@/core/api';
import type { LiveAlert } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { cxSay } from '@/core/stores/constellations';
import { alertSiteName } from '@/rules/liveAlerts';
import { Text } from '@/ui/controls';
import { Row } from '@/ui/night/Card';
import { confirm } from '@/ui/overlays';

const BADGES: Record<LiveAlert['site'], { letters: string; color: string }> = {
  twitch: { letters: 'TW', color: '#6f3fd1' },
  kick: { letters: 'KI', color: '#1f7a3a' },
  youtube: { letters: 'YT', color: '#c4302b' },
};

type Props = { cid: string; alert: LiveAlert; nebula: string; last: boolean; onStopped: () => void };

/** A channel. Pressing it asks whether to stop following. */
export function AlertRow({ cid, alert, nebula, last, onStopped }: Props) {
  const { id, site, channelName } = alert;
  const siteName = alertSiteName(site);
  const label = `${channelName} on ${siteName}`;

  async function stop() {
    const sure = await confirm({
      title: `Stop following ${channelName}?`,
      message: `No more ${siteName} alerts for this channel. Alerts already posted stay.`,
      confirmLabel: 'Remove',
      danger: true,
    });
    if (!sure) return;
    const result = await integrations.stopAlert(cid, id);
    if (!result.ok) return cxSay(result.message);
    haptic.success();
    onStopped();
  }

  return (
    <Row
      chevron
      last={last}
      icon={<SiteBadge site={site} />}
      label={label}
      sub={`#${nebula} · ${site === 'youtube' ? 'new videos' : 'goes live'}`}
      accessibilityLabel={`${label}, posts in ${nebula}. Tap to stop following.`}
      onPress={stop}
    />
  );
}

function SiteBadge({ site }: Pick<LiveAlert, 'site'>) {
  const { letters, color } = BADGES[site];
  return (
    <View aria-hidden style={[styles.badge, { backgroundColor: color }]}>
      <Text size={12} weight="bold" allowFontScaling={false} style={styles.letters}>
        {letters}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { width: 36, height: 36, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  letters: { color: '#fff' },
});
