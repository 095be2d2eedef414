import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AboveKeyboard } from './AboveKeyboard';
import { Backdrop } from './Backdrop';
import { Layer } from './layers';
import { RiseIn } from './motion';
import { SHEET_MAX_WIDTH } from './overlays';
import { useTheme } from './theme';

type Props = {
  /** Asked for by a tap beside the sheet, the back button or Escape. */
  onClose: () => void;
  children: ReactNode;
  visible?: boolean;
  /** What a screen reader calls the sheet. */
  label?: string;
};

/** A sheet at the bottom of the window, above the keyboard. Its content keeps the bottom inset free itself. */
export function BottomSheet({ onClose, children, visible = true, label }: Props) {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  if (!visible) return null;
  return (
    <Layer level="dialogs" modal label={label} onBack={onClose}>
      <Backdrop onPress={onClose} />
      <AboveKeyboard pointerEvents="box-none" style={[styles.bottom, { paddingTop: insets.top }]}>
        <RiseIn
          role="dialog"
          aria-modal
          accessibilityLabel={label}
          style={[styles.sheet, { backgroundColor: c.sheet }]}
        >
          <View style={[styles.handle, { backgroundColor: c.faint }]} />
          {children}
        </RiseIn>
      </AboveKeyboard>
    </Layer>
  );
}

/** Rising, the sheet overshoots by a point or two; this much of it lies below the window's edge. */
const SPARE = 4;

const styles = StyleSheet.create({
  bottom: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
  sheet: {
    width: '100%',
    maxWidth: SHEET_MAX_WIDTH,
    flexShrink: 1,
    paddingTop: 10,
    borderTopLeftRadius: 28,
    borderTopRightRadius: 28,
    marginBottom: -SPARE,
    paddingBottom: SPARE,
  },
  handle: { width: 32, height: 4, borderRadius: 2, opacity: 0.6, alignSelf: 'center', marginBottom: 10 },
});
