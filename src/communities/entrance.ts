/** What stands before the constellations. It's fetched together: these share most of what they are made of. */
export { AskTextHost } from '@/ui/night/AskTextHost';
export { ContextMenuHost } from '@/ui/night/ContextMenuHost';
export { Dashboard } from './dashboard/Dashboard';
export { DirectoryScreen } from './directory/DirectoryScreen';
export { InboxScreen } from './inbox/InboxScreen';
export { CreateJoinSheet } from './joining/CreateJoinSheet';
export { You } from './You';
