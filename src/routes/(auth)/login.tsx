export { Login as default } from '@/shell/signIn/Login';
