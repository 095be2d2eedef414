import { wholeName } from '@/core/format';
import { useCx } from '@/core/stores/constellations';
import { Later } from '@/ui/Later';
import { NightModal } from '@/ui/night/NightModal';
import { useOpening } from '@/ui/night/sheetMotion';
import { closeMemberSheet, useMemberSheet } from './memberSheet';

const load = () => import('./MemberSheet');

/** Draws the sheet of whoever `openMemberSheet` was called for. */
export function MemberSheetHost() {
  const open = useMemberSheet((s) => s.open);
  const { about, key } = useOpening(open);
  const { constellationId = '', userId } = about ?? {};
  const c = useCx((s) => s.details[constellationId]);
  const m = c?.members.find(({ user }) => user.id === userId);
  if (!c || !m) return null;
  return (
    <Later
      load={load}
      frame={(meanwhile) =>
        open && (
          <NightModal fit accessibilityLabel={wholeName(m.user)} onClose={closeMemberSheet}>
            {meanwhile}
          </NightModal>
        )
      }
    >
      {({ MemberSheet }) => <MemberSheet key={key} c={c} m={m} visible={open !== null} />}
    </Later>
  );
}
