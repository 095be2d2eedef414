import { useState } from 'react';
import { isSame } from '@/core/keepSame';

/** A form over what the server says: whatever I didn't touch follows that, so that saving undoes nobody's change. */
export function useEdits<Fields extends object>(saved: Fields) {
  const [edits, setEdits] = useState<Partial<Fields>>({});
  return {
    now: { ...saved, ...edits },
    edits,
    isEdited: Object.keys(edits).length > 0,
    /** A field that is back at what the server says follows that again. */
    edit: (fields: Partial<Fields>) => setEdits((held) => differing({ ...held, ...fields }, saved)),
    /** Once these are saved, only what was edited since is still held. */
    settle: (sent: Fields) => setEdits((held) => differing(held, sent)),
  };
}

function differing<Fields extends object>(edits: Partial<Fields>, from: Fields) {
  const others = Object.entries(edits).filter(([key, value]) => !isSame(from[key as keyof Fields], value));
  return Object.fromEntries(others) as Partial<Fields>;
}
