export { LaterVoiceScreen as default } from '@/communities/LaterScreens';
