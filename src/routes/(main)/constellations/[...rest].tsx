export { Dashboard as default } from '@/communities/dashboard/Dashboard';
