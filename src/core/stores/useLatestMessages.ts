import { useEffect } from 'react';
import { wait } from '../wait';
import { loadLatest, reloadLatest } from './history';
import { chatMessages } from './messages';

const RETRY_MS = 4000;

/** So long after a touch a chat has opened, or doesn't. */
const TOUCH_MS = 1000;

/** The loads that began with a touch, by chat. */
const ahead = new Map<string, Promise<boolean>>();

/** A finger that only scrolls the list has begun to by then. */
const REST_MS = 50;

let resting: ReturnType<typeof setTimeout> | undefined;

/** A finger comes down on a chat that wasn't opened before: by the time it's lifted, the messages may be there. */
export function loadAhead(id: string): void {
  clearTimeout(resting);
  resting = setTimeout(() => {
    const { loaded, loading } = chatMessages(id);
    if (loaded || loading) return;
    ahead.set(id, loadLatest(id));
    setTimeout(() => ahead.delete(id), TOUCH_MS);
  }, REST_MS);
}

/** The finger scrolls, and means no chat. */
export const dontLoadAhead = (): void => clearTimeout(resting);

/** Loads the newest messages, and keeps trying while somebody looks at them. */
export function useLatestMessages(id: string) {
  useEffect(() => {
    let open = true;
    const load = async () => {
      while (open && !(await (ahead.get(id) ?? reloadLatest(id)))) await wait(RETRY_MS);
    };
    load();
    return () => {
      open = false;
    };
  }, [id]);
}
