import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { AccessibilityInfo } from 'react-native';
import { createStore } from 'zustand';
import { ThemeOverride, useThemeMode } from '../theme';
import { addLayer, type Level } from './layers';

type Props = {
  level: Level;
  /** Covers everything beneath for touch, keyboard and screen reader. */
  modal?: boolean;
  /** Of a modal one: what the phone's screen reader says when it opens. No window opens there for it to notice. */
  label?: string;
  /** The phone's back button, or Escape. */
  onBack?: () => void;
  children: ReactNode;
};

let lastId = 0;

/**
 * Draws its children above the screens, at a fixed level, wherever it is mounted. They fill the window, and what
 * they leave empty lets touches through unless the layer is modal.
 */
export function Layer({ level, modal = false, label, onBack, children }: Props) {
  const mode = useThemeMode();
  const [id] = useState(() => ++lastId);
  const [content] = useState(() => createStore<{ node: ReactNode }>()(() => ({ node: null })));
  const back = useRef(onBack);

  useLayoutEffect(() => {
    back.current = onBack;
    content.setState({ node: <ThemeOverride mode={mode}>{children}</ThemeOverride> });
  });
  useLayoutEffect(() => addLayer({ id, level, modal, content, onBack: back }), [id, level, modal, content]);
  useEffect(() => {
    if (modal && label) AccessibilityInfo.announceForAccessibility(label);
  }, [modal, label]);
  return null;
}
