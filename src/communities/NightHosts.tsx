import { AskTextHost } from '@/ui/night/AskTextHost';
import { ContextMenuHost } from '@/ui/night/ContextMenuHost';
import { DmDock } from './dock/DmDock';
import { MemberSheetHost } from './members/MemberSheetHost';
import { NebulaSheetHost } from './nebulas/NebulaSheet';

/** What lies above the screens of the night side, and is opened from anywhere in it. */
export const NightHosts = () => (
  <>
    <DmDock />
    <MemberSheetHost />
    <NebulaSheetHost />
    <AskTextHost />
    <ContextMenuHost />
  </>
);
