/*
 * Unlinks one site after the user confirms it.
 */
import type { ConnectionProvider } from '@/rules/connections';
import { Button } from '@/ui/controls';
import { useBusy } from '@/ui/useBusy';
import { CONNECTION_SITES, confirmUnlink, unlink } from './connections';

type Props = { site: ConnectionProvider; onPress: () => void };

export function UnlinkButton({ site, onPress }: Props) {
  const { busy, run } = useBusy();
  async function press() {
    if (!(await confirmUnlink(site))) return;
    // Comes before the removal, or the site could return for a moment as one whose sign-in is
    // unfinished.
    onPress();
    await run(() => unlink(site));
  }
  const { name } = CONNECTION_SITES[site];
  return <Button compact kind="secondary" label="Unlink" about={name} busy={busy} onPress={press} />;
}
