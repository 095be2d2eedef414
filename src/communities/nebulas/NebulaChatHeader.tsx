import { nebulaLabel } from '@/rules/nebulas';
import { NightHeader } from '@/ui/night/NightHeader';
import type { NebulaProps } from './NebulaView';

export const NebulaChatHeader = ({ c, n, wide }: NebulaProps) =>
  !wide && <NightHeader title={nebulaLabel(n)} subtitle={c.name} />;
