/*
 * Draws the square badge of a streaming site, with two letters on the site's colour. Letters and
 * colour come from one table through lookOfSite, which gives a site outside the table the look of
 * YouTube.
 */
import { StyleSheet, View } from 'react-native';
import type { AlertSite } from '@/rules/liveAlerts';
import { Text } from '@/ui/controls';

const SITES = {
  twitch: { letters: 'TW', color: '#6f3fd1' },
  kick: { letters: 'KI', color: '#1f7a3a' },
  youtube: { letters: 'YT', color: '#c4302b' },
};

/** A newer server may know more sites. */
export const lookOfSite = (site: AlertSite) => SITES[site] ?? SITES.youtube;

/** The site of a channel that a constellation follows. */
export function SiteBadge({ site, large }: { site: AlertSite; large?: boolean }) {
  const { letters, color } = lookOfSite(site);
  // The letters ignore the system's font scale because the square keeps its 22 or 36 points.
  // Screen readers skip the badge.
  return (
    <View aria-hidden style={[styles.badge, large && styles.large, { backgroundColor: color }]}>
      <Text size={large ? 12 : 9} weight="bold" allowFontScaling={false} style={styles.letters}>
        {letters}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { width: 22, height: 22, borderRadius: 6, alignItems: 'center', justifyContent: 'center' },
  large: { width: 36, height: 36, borderRadius: 10 },
  letters: { color: '#ffffff' },
});
