import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import type { ApiResult } from '@/core/http';
import { BottomSheet } from '@/ui/BottomSheet';
import { Notice, Text } from '@/ui/controls';
import { useSheetFoot } from '@/ui/sheetFoot';
import type { Unsaved } from '@/ui/unsavedForms';
import { useBusy } from '@/ui/useBusy';

/** One change at a time. `error` says why the last one was refused, until the next is tried. */
export function useSheetForm() {
  const { busy, run } = useBusy();
  const [error, setError] = useState<string | null>(null);

  /** Null when there is nothing to do with the answer. */
  async function send<T>(call: () => Promise<ApiResult<T>>): Promise<ApiResult<T> | null> {
    const result = await run(() => {
      setError(null);
      return call();
    });
    if (result && !result.ok) setError(Object.values(result.fields ?? {})[0] ?? result.message);
    return result;
  }
  return { busy, error, setError, send };
}

type Props = {
  title: string;
  /** What it's about. */
  text?: string;
  error?: string | null;
  /** While a change runs nobody leaves: its answer may hold what is shown only once. */
  busy?: boolean;
  unsaved?: Unsaved;
  onClose: () => void;
  children: ReactNode;
};

/** A form in a sheet. Unless it says `unsaved`, what was typed is dropped with it. */
export function SheetForm({ title, text, error, busy, unsaved, onClose, children }: Props) {
  const bottom = useSheetFoot();
  return (
    <BottomSheet keeps unsaved={unsaved} label={title} onClose={busy ? stay : onClose}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 20 }]}
      >
        <Text display size={22} accessibilityRole="header">
          {title}
        </Text>
        {text && (
          <Text size={15} tone="ink2" style={styles.text}>
            {text}
          </Text>
        )}
        {error && <Notice>{error}</Notice>}
        {children}
      </ScrollView>
    </BottomSheet>
  );
}

const stay = () => {};

const styles = StyleSheet.create({
  scroll: { flexShrink: 1 },
  content: { paddingHorizontal: 24, paddingTop: 6, gap: 14 },
  text: { lineHeight: 21 },
});
