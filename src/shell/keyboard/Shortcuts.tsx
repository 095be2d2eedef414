/*
 * Draws what the shortcut sheet holds: a header with a close button, and below it a scrolling list
 * of sections. The sections are worked out when the module loads, so a render only maps over them.
 * Shortcuts lays out the frame and passes each entry to Line, which draws the keys and also puts
 * them into words for a screen reader.
 */
import { Fragment } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { type ShortcutLine, shortcutSections } from '@/rules/shortcuts';
import { IconButton, SectionLabel, Text } from '@/ui/controls';
import { useSheetFoot } from '@/ui/sheetFoot';
import { ALT, MOD } from '@/ui/shortcutSheet';
import { useTheme } from '@/ui/theme';

/**
 * Titles serve as React keys, so they have to differ from one another, and so do the `what` texts
 * within a section.
 */
const SECTIONS = shortcutSections('tablet', { mod: MOD, alt: ALT });

/** What stands in the sheet of keyboard shortcuts. */
export function Shortcuts({ onClose }: { onClose: () => void }) {
  const { c } = useTheme();
  const bottom = useSheetFoot();
  return (
    <>
      <View style={styles.header}>
        <Text display size={22} accessibilityRole="header" style={styles.fill}>
          Keyboard shortcuts
        </Text>
        <IconButton
          name="close"
          label="Close"
          box={40}
          size={18}
          onPress={onClose}
          style={[styles.close, { backgroundColor: c.surface }]}
        />
      </View>
      <ScrollView contentContainerStyle={{ paddingBottom: bottom + 20 }}>
        {SECTIONS.map(({ title, lines }) => (
          <View key={title}>
            <SectionLabel>{title}</SectionLabel>
            {lines.map((line) => (
              <Line key={line.what} {...line} />
            ))}
          </View>
        ))}
      </ScrollView>
    </>
  );
}

/**
 * The row is one accessible element, so its label stands for all the texts inside: whatever is
 * added to the row has to go into the label too. A key's name is its React key, so a combination
 * can't hold the same one twice.
 */
function Line({ what, keys }: ShortcutLine) {
  const { c } = useTheme();
  // Keys of a combination are joined by spaces and alternatives by "or": [['Ctrl', 'K'], ['/']] is
  // read as "Ctrl K or /".
  const spoken = keys.map((combination) => combination.join(' ')).join(' or ');
  return (
    <View accessible role="listitem" accessibilityLabel={`${what}: ${spoken}`} style={styles.line}>
      <Text size={15} style={styles.fill}>
        {what}
      </Text>
      <View style={styles.keys}>
        {keys.map((combination, at) => (
          <Fragment key={combination.join()}>
            {at > 0 && (
              <Text size={13} tone="muted">
                or
              </Text>
            )}
            {combination.map((key) => (
              <View key={key} style={[styles.key, { backgroundColor: c.surface, borderColor: c.fieldLine }]}>
                <Text size={13} weight="bold">
                  {key}
                </Text>
              </View>
            ))}
          </Fragment>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 20, paddingVertical: 4 },
  fill: { flex: 1 },
  close: { borderRadius: 20 },
  line: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 20,
    paddingVertical: 6,
  },
  keys: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  key: {
    minWidth: 28,
    minHeight: 28,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 7,
    borderWidth: 1,
    borderBottomWidth: 3,
    borderRadius: 7,
  },
});
