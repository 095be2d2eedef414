import { useState } from 'react';
import { usePaneTab } from '@/ui/layout';
import { Settings } from './Settings';

/** The left pane mounts all its tabs at once: this one waits until somebody wants it. */
export function SettingsTab() {
  const isShown = usePaneTab((s) => s.tab === 'settings');
  const [wasShown, setWasShown] = useState(isShown);
  if (isShown && !wasShown) setWasShown(true);
  return wasShown && <Settings />;
}
