import { useState } from 'react';
import { Later } from '@/ui/Later';
import { usePaneTab } from '@/ui/layout';

export const loadSettings = () => import('./Settings');

/** The left pane mounts all its tabs at once: this one waits until somebody wants it. */
export function SettingsTab() {
  const isShown = usePaneTab((s) => s.tab === 'settings');
  const [wasShown, setWasShown] = useState(isShown);
  if (isShown && !wasShown) setWasShown(true);
  return wasShown && <Later load={loadSettings}>{({ Settings }) => <Settings />}</Later>;
}
