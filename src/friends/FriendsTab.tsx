import { ComingTab } from '@/ui/ComingTab';

export const FriendsTab = () => <ComingTab title="Friends" text="Your friends will be listed here." />;
