import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';
import { AboveKeyboard } from './AboveKeyboard';
import { Backdrop } from './Backdrop';
import { useBeside } from './beside';
import { Layer } from './layers';
import { RiseIn } from './motion';
import { SHEET_MAX_WIDTH } from './overlays';
import { OnSheet, useTheme } from './theme';
import { type Unsaved, useAskToClose } from './unsavedForms';

type Props = {
  /** Asked for by a tap beside the sheet, the back button or Escape. */
  onClose: () => void;
  children: ReactNode;
  visible?: boolean;
  /** Of a form, which then also `keeps`: whether it holds something that would be lost. */
  unsaved?: Unsaved;
  /** Whether somebody writes or chooses something there: see `Layer`. */
  keeps?: boolean;
  /** What a screen reader calls the sheet. */
  label: string;
  /** So much of the window stays free above a sheet at its bottom. */
  leaves?: number;
};

/** Where the sheet at the window's bottom begins, while there is one. */
export const useSheetTop = create<{ top: number | null }>()(() => ({ top: null }));

/**
 * A sheet at the bottom of the window, above the keyboard; on a wide window, beside what was pressed. Its content
 * leaves `useSheetFoot` free at its end.
 */
export function BottomSheet({ visible = true, ...sheet }: Props) {
  return visible && <Sheet {...sheet} />;
}

function Sheet(props: Omit<Props, 'visible'>) {
  const { onClose, children, unsaved, keeps, label, leaves = 0 } = props;
  const { c, dark } = useTheme();
  const beside = useBeside();
  const isAtBottom = !beside;
  const close = useAskToClose(unsaved, onClose);
  useEffect(() => () => useSheetTop.setState({ top: null }), []);
  return (
    <Layer level="dialogs" modal keeps={keeps ?? unsaved !== undefined} label={label} onBack={close}>
      <Backdrop color={beside && !beside.isAlone ? 'transparent' : undefined} onPress={close} />
      <Room leaves={leaves}>
        <RiseIn
          role="dialog"
          aria-modal
          accessibilityLabel={label}
          onLayout={(event) => {
            beside?.onLayout(event);
            useSheetTop.setState({ top: isAtBottom ? event.nativeEvent.layout.y : null });
          }}
          style={[
            styles.sheet,
            { backgroundColor: c.sheet },
            // It may lie over another one, and in the dark no shadow parts them.
            dark && { borderTopWidth: 1, borderColor: c.fieldLine },
            beside && [
              styles.beside,
              { borderColor: dark ? c.fieldLine : c.line, boxShadow: `0 12px 40px ${c.shadow}` },
              beside.style,
            ],
          ]}
        >
          {isAtBottom && <View style={[styles.handle, { backgroundColor: c.faint }]} />}
          <OnSheet>{children}</OnSheet>
        </RiseIn>
      </Room>
    </Layer>
  );
}

type RoomProps = { leaves: number; children: ReactNode };

/** Asks by itself for the phone's bar above: a screen below a call's strip, from which the sheet opens, has none. */
function Room({ leaves, children }: RoomProps) {
  const { top } = useSafeAreaInsets();
  return (
    <AboveKeyboard pointerEvents="box-none" style={[styles.bottom, { paddingTop: top + leaves }]}>
      {children}
    </AboveKeyboard>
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
  beside: { borderRadius: 20, borderWidth: 1, marginBottom: 0, overflow: 'hidden' },
  handle: { width: 32, height: 4, borderRadius: 2, opacity: 0.6, alignSelf: 'center', marginBottom: 10 },
});
