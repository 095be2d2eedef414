export { ForgotLater as default } from '@/shell/signIn/LaterScreens';
