export { NewGroup as default } from '@/chats/groups/NewGroup';
