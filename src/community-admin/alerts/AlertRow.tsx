/*
 * Shows one followed channel and lets it be dropped: a press asks for confirmation, stops the
 * alert on the server and then calls onStopped. The row keeps no state and doesn't remove itself;
 * it goes when the parent draws a list without it.
 */
import { integrations } from '@/core/api';
import type { LiveAlert } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { doSurely } from '@/core/lostAnswers';
import { cxSay } from '@/core/stores/constellations';
import { SiteBadge } from '@/messages/nebula/SiteBadge';
import { alertSiteName } from '@/rules/liveAlerts';
import { Row } from '@/ui/night/Card';
import { confirm } from '@/ui/overlays';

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
    const result = await doSurely(() => integrations.stopAlert(cid, id));
    // After a failure the reason is shown and onStopped isn't called, so the list stays as it was.
    if (!result.ok) return cxSay(result.message);
    haptic.success();
    onStopped();
  }

  // Only 'youtube' is described by new videos; every other site is described by going live.
  return (
    <Row
      chevron
      last={last}
      icon={<SiteBadge large site={site} />}
      label={label}
      sub={`#${nebula} · ${site === 'youtube' ? 'new videos' : 'goes live'}`}
      accessibilityLabel={`${label}, posts in ${nebula}. Tap to stop following.`}
      onPress={stop}
    />
  );
}
