export { GroupsTab as default } from '@/chats/groups/GroupsTab';
