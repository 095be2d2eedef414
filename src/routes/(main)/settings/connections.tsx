/*
 * Shows `Connections`, which `Later` gets through `loadSettings`, under its title.
 */
import { loadSettings } from '@/loaders';
import { Later } from '@/ui/Later';

export default function ConnectionsRoute() {
  return (
    <Later load={loadSettings} title="Connections">
      {({ Connections }) => <Connections />}
    </Later>
  );
}
