import { useEffect } from 'react';
import { useKeepRunning } from '@/core/keepRunning';
import { address } from './front';
import { confirm } from './overlays';

/** Screens that hold something which is lost when they close, by their addresses. */
const forms = new Map<object, string>();

/** The screen in front, or a sheet over it, holds something that would be lost. */
export function useUnsaved(isUnsaved: boolean) {
  useKeepRunning(isUnsaved);
  useEffect(() => {
    if (!isUnsaved) return;
    const form = {};
    forms.set(form, address());
    return () => {
      forms.delete(form);
    };
  }, [isUnsaved]);
}

export const askToDiscard = () =>
  confirm({ title: 'Discard changes?', confirmLabel: 'Discard', danger: true });

/** Does what closes the screens within an address. It asks first when something would be lost by that. */
export async function leaveForms(within: string, leave: () => void) {
  const left = [...forms].filter(([, path]) => path.startsWith(within));
  if (left.length > 0 && !(await askToDiscard())) return;
  for (const [form] of left) forms.delete(form);
  leave();
}
