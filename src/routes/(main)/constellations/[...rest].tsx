export { LaterDashboard as default } from '@/communities/LaterScreens';
