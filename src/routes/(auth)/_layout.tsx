export { AuthLayout as default } from '@/shell/signIn/AuthLayout';
