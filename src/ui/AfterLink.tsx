import { useState } from 'react';
import { create } from 'zustand';
import { useSteady } from '@/core/useSteady';
import { address } from './front';
import { Shield } from './Settled';

const useLinks = create(() => ({ opened: 0 }));

/** A link has opened something in the running app. */
export const noteLink = () => useLinks.setState(({ opened }) => ({ opened: opened + 1 }));

const SEEN_MS = 600;
/** The lists, with which the app starts by itself. */
const START = /^\/(chats|groups|friends|settings)?$/;

/**
 * Takes what is pressed just after a link has opened something. A web page can ask for quick taps and open one: the next
 * tap would call somebody, or let a stranger sign in as me.
 */
export function AfterLink() {
  const { opened } = useLinks();
  const [before] = useState(() => (START.test(address()) ? opened : null));
  return useSteady(opened, SEEN_MS, before) === opened ? null : <Shield />;
}
