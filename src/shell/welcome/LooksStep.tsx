/*
 * Lets the user pick a theme and an accent, which apply as soon as they are pressed. Nothing is
 * kept here: a press goes to `looks`, and what is marked as chosen is read from `useThemeChoice`.
 * Each theme is a card with a small preview, each accent a round swatch.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { looks } from '@/ui/looks';
import { ACCENTS, useTheme, useThemeChoice } from '@/ui/theme';
import { Heading } from './Heading';

/**
 * Fixed colours, since a card has to show its own theme whichever one is in use. The first has the
 * light base and stripe but the dark bar, because its bar is drawn at the right, over the dark
 * half.
 */
const THEMES = [
  { key: 'system', label: 'Match my phone', base: '#FFFFFF', stripe: '#F7F0E9', bar: '#3A302A' },
  { key: 'light', label: 'Light', base: '#FFFFFF', stripe: '#F7F0E9', bar: '#EFE4DA' },
  { key: 'dark', label: 'Dark', base: '#1D1715', stripe: '#161110', bar: '#3A302A' },
];

/**
 * Somebody whose accent is graphite already sees no swatch checked here.
 */
const OFFERED = ACCENTS.filter(({ key }) => key !== 'graphite');

/**
 * Both kinds of swatch have a border of the same width, so choosing one moves nothing. The chosen
 * one's is in the ink colour; the others' is in the background's, with a thin line around it.
 */
export function LooksStep() {
  const { c } = useTheme();
  const { choice, accent } = useThemeChoice();
  return (
    <>
      <Heading title="Pick your look" text="Change it later in Settings." />
      <View role="radiogroup" accessibilityLabel="Theme" style={styles.themes}>
        {THEMES.map((theme) => (
          <ThemeCard
            key={theme.key}
            theme={theme}
            chosen={theme.key === choice}
            onChoose={() => looks.theme(theme.key)}
          />
        ))}
      </View>
      <Text size={14} weight="bold" tone="ink2">
        Accent
      </Text>
      <View role="radiogroup" accessibilityLabel="Accent color" style={styles.accents}>
        {OFFERED.map(({ key, label, swatch }) => (
          <Pressable
            key={key}
            role="radio"
            aria-checked={key === accent}
            accessibilityLabel={label}
            onPress={() => looks.accent(key)}
            style={[
              styles.swatch,
              { backgroundColor: swatch },
              key === accent
                ? { borderColor: c.ink }
                : { borderColor: c.bg, boxShadow: `0 0 0 1px ${c.line}` },
            ]}
          />
        ))}
      </View>
    </>
  );
}

type ThemeCardProps = { theme: (typeof THEMES)[number]; chosen: boolean; onChoose: () => void };

/** A theme, shown by a tiny screen drawn in its colours. */
function ThemeCard({ theme, chosen, onChoose }: ThemeCardProps) {
  // `dark` is the theme in use, not the card's. The frame and label follow it, while the preview
  // keeps to `theme`, except for its second bar, which shows the current accent.
  const { c, dark } = useTheme();
  const { key, label, base, stripe, bar } = theme;
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      accessibilityLabel={label}
      onPress={onChoose}
      style={[
        styles.card,
        { backgroundColor: dark ? c.surface : '#FFFFFF', borderColor: chosen ? c.accent : c.line },
      ]}
    >
      <View aria-hidden style={[styles.screen, { backgroundColor: base }]}>
        {key === 'system' && <View style={styles.darkHalf} />}
        <View style={[styles.stripe, { backgroundColor: stripe }]} />
        <View style={[styles.bar, { backgroundColor: bar }]} />
        <View style={[styles.bar, styles.secondBar, { backgroundColor: c.accent }]} />
      </View>
      <Text size={13} weight="bold" style={[styles.label, { color: dark ? c.ink : '#24170F' }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The second bar takes over `bar` and replaces its top and width: the first ends at 14 + 10 = 24,
 * the second begins at 32, which leaves 8 between them.
 */
const styles = StyleSheet.create({
  themes: { flexDirection: 'row', gap: 10 },
  card: { flex: 1, minWidth: 0, borderWidth: 2, borderRadius: 16, padding: 8, gap: 8 },
  screen: {
    height: 70,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: 'rgba(0,0,0,0.06)',
    overflow: 'hidden',
  },
  darkHalf: { position: 'absolute', top: 0, bottom: 0, right: 0, width: '50%', backgroundColor: '#1D1715' },
  stripe: { position: 'absolute', top: 0, bottom: 0, left: 0, width: '30%' },
  bar: { position: 'absolute', top: 14, right: 8, width: '42%', height: 10, borderRadius: 5 },
  secondBar: { top: 32, width: '28%' },
  label: { textAlign: 'center' },
  accents: { flexDirection: 'row', flexWrap: 'wrap', gap: 14 },
  swatch: { width: 48, height: 48, borderRadius: 24, borderWidth: 3 },
});
