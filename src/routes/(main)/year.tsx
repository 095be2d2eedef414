export { YearScreen as default } from '@/friends/year/YearScreen';
