/*
 * Shows the newest entry of the overlay stack, either as a centred dialog to confirm or as a
 * bottom sheet of choices. The host picks the component by the entry's kind, and that component
 * hands the answer back with the same entry through `answerConfirm` or `answerChoice`. Backing out
 * is an answer too: false for a dialog, null for a sheet. Neither component hides itself; it goes
 * when the last entry of the stack is another one or none.
 */
import { useId, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { chosenButton, menuKeys } from '@/platform/buttons';
import { described } from '@/platform/fields';
import { tapsWithKeyboard } from '@/platform/lists';
import { Backdrop } from './Backdrop';
import { Barred } from './Barred';
import { BottomSheet } from './BottomSheet';
import { SearchBox, Text } from './controls';
import { Icon } from './Icon';
import { Layer } from './layers';
import { RiseIn } from './motion';
import { NothingListed } from './NothingListed';
import { answerChoice, answerConfirm, type ChoiceItem, type OverlayEntry, useOverlayStack } from './overlays';
import { useSheetFoot } from './sheetFoot';
import { dangerInk, useTheme } from './theme';

/** Draws the dialogs and choice sheets that `confirm`, `inform` and `chooseFrom` ask for. */
export function DialogHost() {
  // Only the last entry is mounted. When a second one comes on top, the first is unmounted, so a
  // search typed in a sheet is gone when that sheet shows again.
  const entry = useOverlayStack((s) => s.stack.at(-1));
  if (!entry) return null;
  // The key makes a following entry of the same kind mount anew. Without it, the next sheet would
  // begin with the query typed in the one before.
  if (entry.kind === 'confirm') return <ConfirmDialog key={entry.id} entry={entry} />;
  return <ChoiceSheet key={entry.id} entry={entry} />;
}

/**
 * Narrows the union by `kind`, so that each component sees only the fields of its own sort of
 * entry.
 */
type EntryOf<Kind> = { entry: Extract<OverlayEntry, { kind: Kind }> };

function ConfirmDialog({ entry }: EntryOf<'confirm'>) {
  const theme = useTheme();
  const { c, dark } = theme;
  // Defaults replace undefined but not null. A `cancelLabel` of null therefore gets through and
  // makes a dialog with a single button: a press on the backdrop then does nothing, while going
  // back still answers false.
  const { title, message, quote, confirmLabel = 'OK', cancelLabel = 'Cancel', danger } = entry.options;
  // The message carries this id as it is, and the quote carries it with "quote" appended. Both are
  // named in `described`, the quote first, in the order in which they are drawn.
  const about = useId();
  const quoted = `${about}quote`;
  const refuse = () => answerConfirm(entry, false);
  // Missing parts are dropped before joining, so no stray separators remain: the title "Delete
  // chat" and the message "It can't be undone" without a quote give "Delete chat. It can't be
  // undone".
  const label = [title, quote, message].filter(Boolean).join('. ');
  return (
    <Layer level="dialogs" modal label={label} onBack={refuse}>
      <Backdrop onPress={cancelLabel === null ? undefined : refuse} />
      <View pointerEvents="box-none" style={styles.centre}>
        <RiseIn
          role="alertdialog"
          aria-modal
          accessibilityLabel={title}
          {...described(`${quoted} ${about}`, quote || message)}
          style={[styles.card, { backgroundColor: c.sheet }, dark && styles.edge]}
        >
          <Text display size={22} accessibilityRole="header" numberOfLines={6}>
            {title}
          </Text>
          {quote && (
            <Barred text={quote} color={c.accent}>
              <Text nativeID={quoted} size={15} tone="muted" numberOfLines={3} style={styles.lines}>
                {quote}
              </Text>
            </Barred>
          )}
          {message && (
            <ScrollView style={styles.message}>
              <Text nativeID={about} size={15} tone="ink2" style={styles.lines}>
                {message}
              </Text>
            </ScrollView>
          )}
          <View style={styles.buttons}>
            {cancelLabel !== null && (
              <Pressable accessibilityRole="button" onPress={refuse} style={[styles.button, styles.cancel]}>
                <Text size={15} weight="bold" tone="accent">
                  {cancelLabel}
                </Text>
              </Pressable>
            )}
            <Pressable
              accessibilityRole="button"
              onPress={() => answerConfirm(entry, true)}
              style={[styles.button, { backgroundColor: danger ? c.danger : c.accent }]}
            >
              <Text size={15} weight="bold" style={{ color: danger ? dangerInk(theme) : c.accentInk }}>
                {confirmLabel}
              </Text>
            </Pressable>
          </View>
        </RiseIn>
      </View>
    </Layer>
  );
}

/** From so many choices on, one searches them. */
const MANY = 20;
/** Who isn't among the first of them is found by the search. */
const SHOWN = 50;

/**
 * A press answers with the item's key, and closing the sheet answers null, so the caller can tell
 * a choice from none.
 */
function ChoiceSheet({ entry }: EntryOf<'sheet'>) {
  const bottom = useSheetFoot();
  const [query, setQuery] = useState('');
  const { items } = entry;
  // Counted over all items and not over those found, or the search box would vanish while somebody
  // types in it. With 19 items there is no box, with 20 there is.
  const isLong = items.length >= MANY;
  // A query of nothing but spaces becomes empty, and as every text includes the empty one, all
  // items are then found.
  const wanted = query.trim().toLowerCase();
  // Label and detail are searched as one text. The line break keeps a match from running from one
  // into the other: "nna" doesn't find the label "Ann" with the detail "Abel".
  const found = items.filter(({ label, detail = '' }) =>
    `${label}\n${detail}`.toLowerCase().includes(wanted),
  );
  // The search goes over all items before the cut to 50. Of 200 items the 120th isn't drawn at
  // first, but a query that it matches brings it up if fewer than 50 matches stand before it.
  // `beside` also looks at all items, so that the labels don't move sideways as the found ones
  // change.
  return (
    <BottomSheet label={entry.title ?? 'Menu'} onClose={() => answerChoice(entry, null)}>
      {entry.header}
      {entry.title && (
        <Text
          size={13}
          weight="bold"
          tone="muted"
          accessibilityRole="header"
          numberOfLines={3}
          style={styles.title}
        >
          {entry.title}
        </Text>
      )}
      {isLong && (
        <SearchBox
          small
          value={query}
          onChangeText={setQuery}
          placeholder="Search"
          boxStyle={styles.search}
        />
      )}
      <ScrollView
        {...menuKeys}
        style={[styles.rows, isLong && styles.steady]}
        contentContainerStyle={{ paddingBottom: bottom + 8 }}
        {...tapsWithKeyboard}
      >
        {found.slice(0, SHOWN).map((item) => (
          <ChoiceRow
            key={item.key}
            item={item}
            beside={items.some(isMarked)}
            onPress={() => answerChoice(entry, item.key)}
          />
        ))}
        {found.length === 0 && wanted && <NothingListed text="Nothing by that name." />}
      </ScrollView>
    </BottomSheet>
  );
}

/**
 * Whether something stands before the label. Icon and swatch are both 22 wide, and so is the blank
 * view that ChoiceRow puts into an unmarked row when `beside` is set, which is why the labels line
 * up.
 */
const isMarked = ({ icon, swatch }: ChoiceItem) => !!(icon || swatch);

type RowProps = {
  item: ChoiceItem;
  /** Of its choices, some have an icon: the others' words begin where theirs do. */
  beside: boolean;
  onPress: () => void;
};

function ChoiceRow({ item, beside, onPress }: RowProps) {
  const { c } = useTheme();
  const { label, detail, icon, swatch, danger, checked } = item;
  return (
    <Pressable
      accessibilityRole="button"
      {...chosenButton(checked)}
      android_ripple={{ color: c.line }}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface2 }]}
    >
      {beside && !isMarked(item) && <View style={styles.swatch} />}
      {swatch && <View style={[styles.swatch, { backgroundColor: swatch }]} />}
      {icon && <Icon name={icon} size={22} color={danger ? c.danger : c.ink2} />}
      <View style={styles.texts}>
        <Text tone={danger ? 'danger' : 'ink'} weight={danger ? 'medium' : 'regular'}>
          {label}
        </Text>
        {detail && (
          <Text size={13} tone="muted">
            {detail}
          </Text>
        )}
      </View>
      {checked && <Icon name="check" size={20} color={c.accentText} strokeWidth={2.6} />}
    </Pressable>
  );
}

/**
 * The card may be no higher than the room around it, and in it the message is what shrinks and
 * scrolls, so that a long one doesn't push the buttons out. Its `flexGrow` of 0 keeps a short one
 * from stretching.
 */
const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 28 },
  card: { width: '100%', maxWidth: 360, maxHeight: '100%', borderRadius: 28, padding: 24, gap: 14 },
  edge: { borderWidth: 1, borderColor: 'rgba(255,255,255,0.07)' },
  message: { flexGrow: 0, flexShrink: 1 },
  lines: { lineHeight: 21 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 8, marginTop: 6 },
  button: {
    minHeight: 44,
    paddingHorizontal: 20,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
  cancel: { paddingHorizontal: 16 },
  title: {
    textTransform: 'uppercase',
    letterSpacing: 0.6,
    paddingHorizontal: 24,
    paddingTop: 4,
    // As padding it would show the line after the last.
    marginBottom: 8,
  },
  search: { marginHorizontal: 16, marginBottom: 8 },
  rows: { maxHeight: 520, flexShrink: 1 },
  /** Whatever is found, the search stays where it is. */
  steady: { height: 520 },
  row: {
    minHeight: 52,
    paddingHorizontal: 24,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 18,
  },
  swatch: { width: 22, height: 22, borderRadius: 11 },
  texts: { flex: 1, paddingVertical: 10 },
});
