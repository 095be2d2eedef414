export { NewChat as default } from '@/chats/NewChat';
