/*
 * Draws a fixed column with the way home, the way to all constellations and, below a line, a
 * scrolling list of constellation icons. It keeps no state: the entries come from the
 * constellation store, while the count at home and what each press does come from the parent. Only
 * the icons and the add button scroll, so the two buttons above stay in reach however long the
 * list grows. Holding the home button opens the chats in a dock instead of leaving the screen.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useCx } from '@/core/stores/constellations';
import { DockButton, Text } from '@/ui/controls';
import { CountBadge } from '@/ui/night/CountBadge';
import { GalaxyIcon, HomeGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { openDmDock } from '../dock/dock';
import { AddButton, StripIcon } from './StripIcon';
import { useStripList } from './strip';

type Props = {
  /**
   * The id of the open constellation. It marks one icon as current and also fetches the detail
   * that the list may need.
   */
  current: string;
  /** Unread chats of the day side. */
  homeCount: number;
  onHome: () => void;
  onAll: () => void;
  /**
   * Isn't called for the current constellation, because StripIcon ignores that press.
   */
  onPick: (cid: string) => void;
  /**
   * Left out, the list ends with the last constellation and has no add button.
   */
  onAdd?: () => void;
};

/** The way home and my constellations, at the left edge of a wide window. */
export function SideStrip({ current, homeCount, onHome, onAll, onPick, onAdd }: Props) {
  // A constellation that was just joined may have a detail but no card yet. With the detail passed
  // in, it stands first with both counts at 0; once its card is there, the list is the cards
  // alone.
  const entries = useStripList(useCx((s) => s.details[current]));
  return (
    <View style={styles.strip}>
      <DockButton
        accessibilityLabel={`Quivel home${homeCount > 0 ? `, ${homeCount} unread` : ''}`}
        accessibilityHint="Hold for your Quivel chats"
        dockLabel="Your Quivel chats"
        onDock={() => openDmDock(false)}
        onPress={onHome}
        style={({ pressed }) => [styles.home, pressed && styles.pressed]}
      >
        <View style={styles.plate}>
          <HomeGlyph />
        </View>
        <Text size={11} weight="medium" maxFontSizeMultiplier={1.3} tone="ink2">
          Home
        </Text>
        {/* Last, as in the label: who controls the app by voice says what is written. */}
        <CountBadge count={homeCount} ring={N.strip} style={styles.count} />
      </DockButton>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="All constellations"
        onPress={onAll}
        style={({ pressed }) => [styles.all, pressed && styles.pressed]}
      >
        <GalaxyIcon size={26} />
      </Pressable>
      <View style={styles.divider} />
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.icons}>
        {entries.map((entry) => (
          <StripIcon
            key={entry.id}
            entry={entry}
            current={entry.id === current}
            size={44}
            news={entry.mentionCount > 0 ? `, ${entry.mentionCount} mentions` : ''}
            ground={N.strip}
            onPick={onPick}
          />
        ))}
        {onAdd && <AddButton size={44} onPress={onAdd} />}
      </ScrollView>
    </View>
  );
}

/**
 * The scrolling list is as wide as the strip, 80, so its icons are centred under the buttons
 * above. The home button's count is placed against the whole 64 wide button, not the 48 wide
 * plate.
 */
const styles = StyleSheet.create({
  strip: { width: 80, paddingTop: 12, alignItems: 'center', backgroundColor: N.strip },
  home: { width: 64, alignItems: 'center', gap: 4 },
  plate: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: N.card2,
    borderWidth: 1,
    borderColor: N.line2,
  },
  count: { position: 'absolute', top: -4, right: 2 },
  pressed: { opacity: 0.7 },
  all: { width: 48, height: 48, marginTop: 8, alignItems: 'center', justifyContent: 'center' },
  divider: { width: 32, height: 2, borderRadius: 1, marginVertical: 6, backgroundColor: N.line2 },
  icons: { width: 80, alignItems: 'center', paddingVertical: 4, paddingBottom: 16, gap: 6 },
});
