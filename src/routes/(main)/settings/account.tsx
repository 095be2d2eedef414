/*
 * Shows `Account`, which `Later` gets through `loadSettings`, under its title.
 */
import { loadSettings } from '@/loaders';
import { Later } from '@/ui/Later';

export default function AccountRoute() {
  return (
    <Later load={loadSettings} title="Account">
      {({ Account }) => <Account />}
    </Later>
  );
}
