import { useCx, useCxAvailable } from '@/core/stores/constellations';
import { ThemeOverride } from '@/ui/theme';
import { InviteCard } from './InviteCard';

/** Invites to constellations that arrive while the app is open, one at a time, the oldest first. */
export function InvitePopup() {
  const available = useCxAvailable();
  const invite = useCx((s) => s.invitePopups[0]);
  return (
    available &&
    invite && (
      <ThemeOverride mode="night">
        <InviteCard key={invite.id} invite={invite} />
      </ThemeOverride>
    )
  );
}
