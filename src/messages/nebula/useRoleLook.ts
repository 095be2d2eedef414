import { useShallow } from 'zustand/react/shallow';
import { type RoleLook, roleLook } from '@/core/roles';
import { useCx } from '@/core/stores/constellations';

/** How a member's name is drawn. Whoever shows it is drawn again only when that changes. */
export const useRoleLook = (constellationId = '', userId: string): RoleLook | null =>
  useCx(
    useShallow(({ details }) => {
      const detail = details[constellationId];
      return detail ? roleLook(detail, userId) : null;
    }),
  );
