/*
 * Shows `About` through `loadSettings`, giving `Later` the title meanwhile.
 */
import { loadSettings } from '@/loaders';
import { Later } from '@/ui/Later';

export default function AboutRoute() {
  return (
    <Later load={loadSettings} title="About">
      {({ About }) => <About />}
    </Later>
  );
}
