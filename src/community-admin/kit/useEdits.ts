import { useState } from 'react';

/** A form over what the server says: whatever I didn't touch follows that, so that saving undoes nobody's change. */
export function useEdits<Fields extends object>(saved: Fields) {
  const [edits, setEdits] = useState<Partial<Fields>>({});
  return {
    now: { ...saved, ...edits },
    edit: (fields: Partial<Fields>) => setEdits((held) => ({ ...held, ...fields })),
    /** Once these are saved, only what was edited since is still held. */
    settle: (sent: Fields) =>
      setEdits((held) => {
        const newer = Object.entries(held).filter(([key, value]) => sent[key as keyof Fields] !== value);
        return Object.fromEntries(newer) as Partial<Fields>;
      }),
  };
}
