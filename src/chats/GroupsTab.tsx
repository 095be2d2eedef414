/*
 * Fills the groups tab with a title and one sentence.
 */
import { ComingTab } from '@/ui/ComingTab';

export const GroupsTab = () => <ComingTab title="Groups" text="Your groups will be listed here." />;
