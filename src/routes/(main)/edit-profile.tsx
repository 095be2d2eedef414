import { Later } from '@/ui/Later';

const load = () => import('@/friends/edit/EditProfile');

export default function EditProfileRoute() {
  return (
    <Later load={load} title="Edit profile">
      {({ EditProfile }) => <EditProfile />}
    </Later>
  );
}
