export { RegisterLater as default } from '@/shell/signIn/LaterScreens';
