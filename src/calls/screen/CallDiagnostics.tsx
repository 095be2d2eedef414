/*
 * Shows the call's diagnostics in a bottom sheet: labelled rows, then a log, with a button that
 * copies both as one text. useDiagnostics takes a new snapshot each second while the sheet is
 * open, and Facts draws and copies from that same snapshot, so the copied text matches what is on
 * screen.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BottomSheet } from '@/ui/BottomSheet';
import { Button, Text } from '@/ui/controls';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useCopy } from '@/ui/useCopy';
import { callDiagnostics } from '../engine/diagnostics';

/** What the call's connection says of itself, for whoever helps. */
export const CallDiagnostics = ({ onClose }: { onClose: () => void }) => (
  <BottomSheet label="Call diagnostics" onClose={onClose}>
    <Facts />
  </BottomSheet>
);

function Facts() {
  const bottom = useSheetFoot();
  const { copied, copy } = useCopy();
  const { rows, log } = useDiagnostics();
  // Each row becomes one line, such as "label: value", and the log's lines follow unchanged. They
  // are joined only when the button is pressed.
  const lines = [...rows.map(([label, value]) => `${label}: ${value}`), '', ...log];
  return (
    <View style={styles.body}>
      <View style={styles.head}>
        <Text display size={22} accessibilityRole="header" style={styles.title}>
          Call diagnostics
        </Text>
        <Button
          compact
          kind="secondary"
          label={copied ? 'Copied' : 'Copy'}
          onPress={() => copy(lines.join('\n'))}
        />
      </View>
      <ScrollView contentContainerStyle={[styles.list, { paddingBottom: bottom + 20 }]}>
        {rows.map(([label, value], at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a person with two sounds has two rows of one name
          <View key={at} style={styles.row}>
            <Text size={14} weight="bold" style={styles.label}>
              {label}
            </Text>
            <Text size={14} tone="ink2" style={styles.value}>
              {value}
            </Text>
          </View>
        ))}
        <Text weight="bold" accessibilityRole="header" style={styles.log}>
          Log
        </Text>
        {log.map((line, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two lines may say the same
          <Text key={at} size={13} tone="muted">
            {line}
          </Text>
        ))}
      </ScrollView>
    </View>
  );
}

/** The room doesn't tell when something of it has changed. */
function useDiagnostics() {
  // Passed as a function, it is called once for the first render, so facts are there before the
  // first second has passed.
  const [diagnostics, setDiagnostics] = useState(callDiagnostics);
  useEffect(() => {
    // React draws again only for a different object, so this relies on callDiagnostics building a
    // new one at each call.
    const timer = setInterval(() => setDiagnostics(callDiagnostics()), 1000);
    return () => clearInterval(timer);
  }, []);
  return diagnostics;
}

/**
 * The body is 520 high but shrinks where the sheet has less room. The list then scrolls, while the
 * head with the copy button stays in view.
 */
const styles = StyleSheet.create({
  body: { height: 520, flexShrink: 1 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 20, paddingVertical: 6 },
  title: { flex: 1 },
  list: { paddingHorizontal: 20, gap: 6 },
  row: { flexDirection: 'row', gap: 8 },
  label: { width: 130 },
  value: { flex: 1 },
  log: { paddingTop: 12 },
});
