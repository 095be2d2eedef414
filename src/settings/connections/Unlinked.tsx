/*
 * Offers a site that has no account yet and opens its sign-in page outside the app. The row never
 * learns the outcome itself: it disappears when a refreshed list of connections contains the
 * account.
 */
import { Linking } from 'react-native';
import type { ConnectionProvider } from '@/rules/connections';
import { Button } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';
import { CONNECTION_SITES, startLinking } from './connections';
import { SiteRow } from './SiteRow';

type Props = {
  site: ConnectionProvider;
  isAvailable: boolean;
  /** Its page was opened, and nothing has come of that yet. */
  isStarted: boolean;
  onPress: () => void;
  onStarted: () => void;
};

/** A site whose account can be linked, on a page of its own. */
export function Unlinked({ site, isAvailable, isStarted, onPress, onStarted }: Props) {
  const { busy, run } = useBusy();
  const { name } = CONNECTION_SITES[site];
  // The first case that fits wins: a site that isn't set up says so even if its page was opened
  // earlier.
  const detail = !isAvailable
    ? 'Not set up on this server yet.'
    : isStarted
      ? `Finish signing in on ${name}, then come back.`
      : site === 'steam'
        ? 'Fill in My games with your Steam playtime.'
        : `Tell friends when you go live on ${name}.`;

  async function link() {
    onPress();
    const url = await run(() => startLinking(site));
    // startLinking has already told the user why there is no address.
    if (!url) return;
    // Set before the page opens, so the hint to come back is there on return. "Open again" asks
    // for a new address.
    onStarted();
    Linking.openURL(url).catch(() => inform(`Couldn't open ${name}`, 'Your phone has no app for web pages.'));
  }

  return (
    <SiteRow site={site} detail={detail}>
      <Button
        compact
        label={isStarted ? 'Open again' : 'Link'}
        about={name}
        busy={busy}
        disabled={!isAvailable}
        onPress={link}
      />
    </SiteRow>
  );
}
