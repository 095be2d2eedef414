export { You as default } from '@/communities/You';
