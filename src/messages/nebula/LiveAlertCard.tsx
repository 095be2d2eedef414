import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { startWatching, useWatchStore } from '@/calls/watch/watchStore';
import type { LiveCard, Message } from '@/core/records';
import { linkText } from '@/platform/buttons';
import { Picture } from '@/platform/Picture';
import { alertSiteName, isCardUrl } from '@/rules/liveAlerts';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { inform } from '@/ui/overlays';
import { previewPicture } from '../LinkCard';
import { CardButton } from './CardButton';
import { lookOfSite, SiteBadge } from './SiteBadge';

/** A followed channel that went live, or its new video. */
export function LiveAlertCard({ message, card }: { message: Message; card: LiveCard }) {
  const { site, kind, channelName, title, game, viewers } = card;
  const [isBroken, setBroken] = useState(false);
  const isLive = kind === 'live';
  const watching = typeof viewers === 'number' && `${viewers.toLocaleString()} watching`;
  const details = [game, watching].filter(Boolean).join(' · ');
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <SiteBadge site={site} />
        <Text size={13} weight="bold" numberOfLines={1} style={styles.channel}>
          {`${channelName} on ${alertSiteName(site)}`}
        </Text>
      </View>
      <View style={[styles.picture, { backgroundColor: lookOfSite(site).color }]}>
        {message.linkPreview?.image && !isBroken && (
          <Picture
            source={previewPicture(message)}
            onError={() => setBroken(true)}
            style={StyleSheet.absoluteFill}
          />
        )}
        <View style={styles.badge}>
          <Text size={11} weight="bold" style={[styles.onColor, styles.spaced]}>
            {isLive ? 'LIVE' : 'NEW VIDEO'}
          </Text>
        </View>
      </View>
      <View style={styles.about}>
        <Text size={15} weight="bold" numberOfLines={3}>
          {title || (isLive ? `${channelName} is live` : 'New video')}
        </Text>
        {details !== '' && (
          <Text size={13} tone="muted">
            {details}
          </Text>
        )}
        {isCardUrl(card) && <Buttons card={card} />}
      </View>
    </View>
  );
}

function Buttons({ card: { site, url } }: { card: LiveCard }) {
  const isInCall = useWatchStore((s) => s.callId !== null);
  async function watch() {
    const result = await startWatching(url, 'everyone');
    if (!result.ok) await inform("Couldn't start it", result.message);
  }
  return (
    <View style={styles.buttons}>
      {isInCall && <CardButton kind="amber" label="Watch together" onPress={watch} />}
      <CardButton label={`Open on ${alertSiteName(site)}`} {...linkText(url)} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    width: 300,
    maxWidth: '100%',
    marginTop: 8,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
    overflow: 'hidden',
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8, padding: 10 },
  channel: { flex: 1, minWidth: 0 },
  picture: { width: '100%', aspectRatio: 16 / 9 },
  badge: {
    position: 'absolute',
    top: 10,
    left: 10,
    paddingHorizontal: 7,
    paddingVertical: 3,
    borderRadius: 6,
    backgroundColor: '#c42b1c',
  },
  onColor: { color: '#ffffff' },
  spaced: { letterSpacing: 0.4 },
  about: { gap: 4, padding: 12 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 6 },
});
