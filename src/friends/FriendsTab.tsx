import { ComingTab } from '@/shell/tabs/ComingTab';

export const FriendsTab = () => <ComingTab title="Friends" text="Your friends will be listed here." />;
