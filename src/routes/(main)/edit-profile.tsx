export { EditProfile as default } from '@/friends/edit/EditProfile';
