/*
 * Covers the app while the session holds an update notice, and offers a button to the store page;
 * nothing here clears that notice.
 */
import { APP_VERSION, STORE_APP_URL } from '@/core/config';
import { useSession } from '@/core/session';
import { openStorePage } from '@/platform/storePage';
import { Button } from '@/ui/controls';
import { BlockingScreen } from './BlockingScreen';

const TOO_OLD =
  'This version is too old to keep using. The new one takes a minute and keeps your chats and sign-in.';

/** Covers the app once the server has refused this version, until it is updated. */
export function UpdateRequired() {
  const notice = useSession((s) => s.updateRequired);
  if (!notice) return null;
  // An empty message falls back to TOO_OLD. Without minVersion the note names just the installed
  // version.
  const { message, minVersion, downloadUrl } = notice;
  return (
    <BlockingScreen
      level="update"
      title="Please update Quivel"
      lines={[message || TOO_OLD]}
      note={`You're on ${APP_VERSION}${minVersion ? ` · needed: ${minVersion}` : ''}`}
    >
      <Button
        label="Update on Google Play"
        icon="download"
        onPress={() => openStorePage(STORE_APP_URL, downloadUrl)}
      />
    </BlockingScreen>
  );
}
