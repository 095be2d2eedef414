export { Dashboard as default } from '@/communities/Dashboard';
