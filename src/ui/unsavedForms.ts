import { useEffect } from 'react';
import { useKeepRunning } from '@/core/keepRunning';
import { listeners } from '@/core/listeners';
import { address } from './front';
import { askUntil, type ConfirmOptions, confirm } from './overlays';

/**
 * Whether a screen or a sheet holds something that would be lost with it. Whatever closes it by the way asks first:
 * "Discard changes?", or the question that is given in place of "yes".
 */
export type Unsaved = boolean | ConfirmOptions | undefined;

/** Those that hold something, with their addresses. */
const forms = new Map<object, { path: string; unsaved: Unsaved }>();
const ended = listeners<[]>();

const DISCARD: ConfirmOptions = { title: 'Discard changes?', confirmLabel: 'Discard', danger: true };

/** The question goes when the form is saved after all. */
const mayLose = (unsaved: Unsaved) =>
  askUntil(ended.add, () => confirm(typeof unsaved === 'object' ? unsaved : DISCARD));

/** `leave`, with the question before it. */
export const askFirst = (unsaved: Unsaved, leave: () => void) => async () => {
  if (!unsaved || (await mayLose(unsaved))) leave();
};

/** The way out of a sheet, for its frame: a form only says `unsaved`. Screens have `useAskToLeave`. */
export function useAskToClose(unsaved: Unsaved, close: () => void) {
  useKeepRunning(Boolean(unsaved));
  useEffect(() => {
    if (!unsaved) return;
    const form = {};
    forms.set(form, { path: address(), unsaved });
    return () => {
      forms.delete(form);
      ended.tell();
    };
  }, [unsaved]);
  return askFirst(unsaved, close);
}

/** Does what closes the screens within an address. It asks first when something would be lost by that. */
export async function leaveForms(within: string, leave: () => void) {
  const left = [...forms].filter(([, { path }]) => path.startsWith(within));
  const [first] = left;
  if (first && !(await mayLose(first[1].unsaved))) return;
  for (const [form] of left) forms.delete(form);
  leave();
}
