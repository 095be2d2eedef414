import { useEffect } from 'react';
import { wait } from '../wait';
import { reloadLatest } from './history';

const RETRY_MS = 4000;

/** Loads the newest messages, and keeps trying while somebody looks at them. */
export function useLatestMessages(id: string) {
  useEffect(() => {
    let open = true;
    const load = async () => {
      while (open && !(await reloadLatest(id))) await wait(RETRY_MS);
    };
    load();
    return () => {
      open = false;
    };
  }, [id]);
}
