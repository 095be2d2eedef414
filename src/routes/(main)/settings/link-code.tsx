/*
 * Shows `LinkCode` through `loadSettings`; it takes nothing from the address.
 */
import { loadSettings } from '@/loaders';
import { Later } from '@/ui/Later';

export default function LinkCodeRoute() {
  return (
    <Later load={loadSettings} title="Link a game server">
      {({ LinkCode }) => <LinkCode />}
    </Later>
  );
}
