import { type ReactNode, use, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { createStore } from 'zustand';
import { Backdrop } from '../Backdrop';
import { Button, Text } from '../controls';
import { ErrorBoundary, leaveOut } from '../ErrorBoundary';
import { ThemeOverride, useTheme, useThemeMode } from '../theme';
import { InFrontContext } from '../useWhileSeen';
import { addLayer, type Level, removeLayer, setAway } from './layers';

type Props = {
  level: Level;
  /** Covers everything beneath for touch, keyboard and screen reader. */
  modal?: boolean;
  /** Somebody writes or chooses something there: it waits out of sight while another screen is in front. */
  keeps?: boolean;
  /** Of a modal one: what the phone's screen reader says when it opens. No window opens there for it to notice. */
  label?: string;
  /** The phone's back button, or Escape. */
  onBack?: () => void;
  children: ReactNode;
};

let lastId = 0;
const newId = () => ++lastId;

/**
 * Draws its children above the screens, at a fixed level, wherever it is mounted. They fill the window, and what
 * they leave empty lets touches through unless the layer is modal.
 */
export function Layer({ level, modal = false, keeps = false, label, onBack, children }: Props) {
  const mode = useThemeMode();
  const [id] = useState(newId);
  const [content] = useState(() => createStore<{ node: ReactNode }>()(() => ({ node: null })));
  const away = !use(InFrontContext) && keeps;
  const back = useRef(onBack);
  const close = () => (back.current ? back.current() : removeLayer(id));

  useLayoutEffect(() => {
    back.current = onBack;
    content.setState({
      node: (
        <ThemeOverride mode={mode}>
          <ErrorBoundary instead={modal ? () => <Broken onClose={close} /> : leaveOut}>
            {children}
          </ErrorBoundary>
        </ThemeOverride>
      ),
    });
  });
  useLayoutEffect(
    () => addLayer({ id, level, keeps, modal, away: false, content, onBack: back }),
    [id, level, keeps, modal, content],
  );
  // Also after it was added anew.
  useLayoutEffect(() => setAway(id, away));
  useEffect(() => {
    if (modal && label) AccessibilityInfo.announceForAccessibility(label);
  }, [modal, label]);
  return null;
}

/** Stands in place of a sheet, a menu or a viewer that can't be drawn. */
function Broken({ onClose }: { onClose: () => void }) {
  const { c } = useTheme();
  return (
    <>
      <Backdrop onPress={onClose} />
      <View pointerEvents="box-none" style={styles.centre}>
        <View
          role="alertdialog"
          aria-modal
          accessibilityLabel={FAILED}
          style={[styles.card, { backgroundColor: c.sheet }]}
        >
          <Text display size={22} accessibilityRole="header">
            {FAILED}
          </Text>
          <Text tone="ink2">Quivel couldn't show this. We've been told about it.</Text>
          <Button compact label="Close" onPress={onClose} />
        </View>
      </View>
    </>
  );
}

const FAILED = 'Something went wrong';

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 28 },
  card: { width: '100%', maxWidth: 360, borderRadius: 28, padding: 24, gap: 14 },
});
