import { useCx, useCxAvailable } from '@/core/stores/constellations';
import { useLater } from '@/ui/Later';
import { ThemeOverride } from '@/ui/theme';

const loadCard = () => import('./InviteCard');

/** Invites to constellations that arrive while the app is open, one at a time, the oldest first. */
export function InvitePopup() {
  const available = useCxAvailable();
  const invite = useCx((s) => s.invitePopups[0]);
  const wanted = available && invite !== undefined;
  const { loaded } = useLater(loadCard, wanted);
  return (
    wanted &&
    loaded && (
      <ThemeOverride mode="night">
        <loaded.InviteCard key={invite.id} invite={invite} />
      </ThemeOverride>
    )
  );
}
