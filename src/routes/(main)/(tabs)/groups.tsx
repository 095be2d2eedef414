export { GroupsTab as default } from '@/chats/GroupsTab';
