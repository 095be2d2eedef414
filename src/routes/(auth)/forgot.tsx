export { Forgot as default } from '@/shell/signIn/Forgot';
