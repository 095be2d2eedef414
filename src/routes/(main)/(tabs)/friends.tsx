export { FriendsTab as default } from '@/friends/FriendsTab';
