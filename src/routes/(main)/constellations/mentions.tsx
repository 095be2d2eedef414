export { Inbox as default } from '@/communities/Inbox';
