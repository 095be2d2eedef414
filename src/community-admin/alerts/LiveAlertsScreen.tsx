/*
 * Lists the channels whose posts and streams are announced in a constellation, and tells whether
 * members' own streams are announced too. The detail c gives the names of nebulas, while the
 * alerts are asked from the server under a key of their own. Each AlertRow stops its own alert and
 * then calls reload, so the list is always the server's answer and isn't edited here. Adding
 * channels isn't possible on this screen; its last text says where to do it.
 */
import { integrations } from '@/core/api';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { useServer } from '@/core/serverData';
import { linkText } from '@/platform/buttons';
import { BROWSER_APP_HOST, YOUTUBE_TERMS_URL } from '@/rules';
import { Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';
import { Awaited } from '../kit/Awaited';
import { OnlyForEditors } from '../kit/OnlyForEditors';
import { Section } from '../kit/Section';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { useAskOnReturn } from '../kit/useAskOnReturn';
import { AlertRow } from './AlertRow';

const TITLE = 'Live alerts';
/**
 * The first part of the key for the server's answer. useAskOnReturn and useServer must be given
 * the same one, or coming back to the screen would concern other data.
 */
const ALERTS = 'live alerts';

/** The channels on other sites whose news are posted in a constellation. */
export function LiveAlertsScreen({ cid }: { cid: string }) {
  // Goes by cid because hooks must run at the top of the component, where c isn't known yet.
  useAskOnReturn(ALERTS, cid);
  return (
    <SettingsOf cid={cid} title={TITLE}>
      {(c) => (
        <SettingsScreen title={TITLE}>
          <OnlyForEditors c={c} what="set up Live alerts">
            <Alerts key={c.id} c={c} />
          </OnlyForEditors>
        </SettingsScreen>
      )}
    </SettingsOf>
  );
}

function Alerts({ c }: { c: ConstellationDetail }) {
  // What is left besides data goes to Awaited as a whole, and reload is also taken from it for the
  // rows.
  const { data, ...asked } = useServer([ALERTS, c.id], () => integrations.liveAlerts(c.id));
  // An alert holds only the id of its nebula. If c doesn't list that id, a general wording takes
  // the place of the name.
  const nebulaName = (nid: string) => c.nebulas.find(({ id }) => id === nid)?.name ?? 'a nebula';
  // The channels section has three exclusive states: Awaited until there is data, a line of text
  // for an empty list, and the card otherwise. The section on members' streams waits for the same
  // data, so "Off." is never shown before the server has answered.
  return (
    <>
      <Text size={14} tone="ink2">
        Quivel posts in a nebula when a streamer goes live on Twitch or Kick, or a channel posts on YouTube.
        No bot needed. YouTube alerts use YouTube API Services (
        <Text
          size={14}
          tone="ink2"
          style={{ textDecorationLine: 'underline' }}
          {...linkText(YOUTUBE_TERMS_URL)}
        >
          YouTube Terms
        </Text>
        ).
      </Text>
      <Section title="Channels">
        {!data && <Awaited {...asked} />}
        {data?.alerts.length === 0 && <Line text="No channels yet." />}
        {data && data.alerts.length > 0 && (
          <Card>
            {data.alerts.map((alert) => (
              <AlertRow
                key={alert.id}
                cid={c.id}
                alert={alert}
                nebula={nebulaName(alert.nebulaId)}
                last={alert === data.alerts.at(-1)}
                onStopped={asked.reload}
              />
            ))}
          </Card>
        )}
      </Section>
      {data && (
        <Section title="Members' streams">
          <Line
            text={
              data.members
                ? `On: members who link Twitch or Kick post in #${nebulaName(data.members.nebulaId)} when they go live.`
                : 'Off.'
            }
          />
        </Section>
      )}
      <Text size={12} tone="faint">
        Add channels and change where alerts post in Quivel on a computer or {BROWSER_APP_HOST} (Settings →
        Live alerts).
      </Text>
    </>
  );
}

const Line = ({ text }: { text: string }) => (
  <Text size={14} tone="ink2">
    {text}
  </Text>
);
