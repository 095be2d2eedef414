import { useState } from 'react';

/** Whether something was asked for, such as a sheet. The wish ends with its reason: it doesn't come back with it. */
export function useWhileTrue(isPossible: boolean): [wanted: boolean, want: (wanted: boolean) => void] {
  const [wanted, want] = useState(false);
  if (wanted && !isPossible) want(false);
  return [wanted && isPossible, want];
}
