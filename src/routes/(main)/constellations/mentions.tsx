export { LaterInbox as default } from '@/communities/LaterScreens';
