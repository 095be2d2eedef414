import { useCx } from '@/core/stores/constellations';
import { useOpening } from '@/ui/night/sheetMotion';
import { WhereAsked } from '@/ui/WhereAsked';
import { MemberSheet } from './MemberSheet';
import { closeMemberSheet, useMemberSheet } from './memberSheet';

/** Draws the sheet of whoever `openMemberSheet` was called for. */
export function MemberSheetHost() {
  const open = useMemberSheet((s) => s.open);
  const { about, key } = useOpening(open);
  const { constellationId = '', userId } = about ?? {};
  const c = useCx((s) => s.details[constellationId]);
  const m = c?.members.find(({ user }) => user.id === userId);
  if (!about || !c || !m) return null;
  return (
    <WhereAsked asked={about} onGone={closeMemberSheet}>
      <MemberSheet key={key} c={c} m={m} visible={open !== null} />
    </WhereAsked>
  );
}
