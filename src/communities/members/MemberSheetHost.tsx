import { useState } from 'react';
import { wholeName } from '@/core/format';
import { useCx } from '@/core/stores/constellations';
import { Later } from '@/ui/Later';
import { NightModal } from '@/ui/night/NightModal';
import { closeMemberSheet, useMemberSheet } from './memberSheet';

const load = () => import('./MemberSheet');

/** Draws the sheet of whoever `openMemberSheet` was called for. */
export function MemberSheetHost() {
  const open = useMemberSheet((s) => s.open);
  // The sheet keeps its member while it slides away.
  const [last, setLast] = useState({ open, count: 0 });
  if (open && open !== last.open) setLast({ open, count: last.count + 1 });
  const { constellationId = '', userId } = last.open ?? {};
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
      {({ MemberSheet }) => <MemberSheet key={last.count} c={c} m={m} visible={open !== null} />}
    </Later>
  );
}
