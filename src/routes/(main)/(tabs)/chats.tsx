export { ChatsTab as default } from '@/chats/ChatsTab';
