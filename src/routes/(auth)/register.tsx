export { Register as default } from '@/shell/signIn/Register';
