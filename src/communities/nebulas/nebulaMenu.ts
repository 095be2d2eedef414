import type { ReactNode } from 'react';
import type { MenuAnchor } from '@/ui/night/contextMenu';

type NebulaMenu = (cid: string, nid: string, anchor: MenuAnchor, preview: ReactNode) => void;

/** What can be done with a nebula that is held. It's still to come: until then, nothing offers it. */
export const nebulaMenu = undefined as NebulaMenu | undefined;
