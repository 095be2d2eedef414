/** What leads into a constellation. It's fetched together: these share most of what they are made of. */
export { Dashboard } from './dashboard/Dashboard';
export { DirectoryScreen } from './directory/DirectoryScreen';
export { CreateJoinSheet } from './joining/CreateJoinSheet';
