import type { ReactNode } from 'react';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { can } from '@/core/roles';
import { Text } from '@/ui/controls';

type Props = {
  c: ConstellationDetail;
  /** "manage its integrations" */
  what: string;
  children: ReactNode;
};

/** For what only those who may edit the constellation's settings can see. */
export const OnlyForEditors = ({ c, what, children }: Props) =>
  can(c, 'manageConstellation') ? (
    children
  ) : (
    <Text size={15} tone="muted">
      Only people who can edit {c.name}'s settings can {what}.
    </Text>
  );
