import { useState } from 'react';
import { CreateJoinSheet } from '../joining/CreateJoinSheet';

/** For the "+" among my constellations: opens the sheet to create or join one, which `onAdded` then shows. */
export function useAdding(onAdded: (cid: string) => void) {
  const [isAdding, setAdding] = useState(false);
  const sheet = isAdding && (
    <CreateJoinSheet
      initialTab="create"
      onClose={() => setAdding(false)}
      onDone={(added) => {
        setAdding(false);
        onAdded(added);
      }}
    />
  );
  return { add: () => setAdding(true), sheet };
}
