export { LaterYou as default } from '@/communities/LaterScreens';
