/*
 * Lets the user choose a starting template from a radio group and shows below it what the chosen
 * one brings. The choice itself lives with the caller: `value` says which one is on, and a tap
 * only reports an id through `onChange`. The blank template is taken out of the list and put
 * first, above a ruled heading, and the others follow in the order of the list.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { ACCENT_THEME } from '@/rules';
import { CONSTELLATION_TEMPLATES, type ConstellationTemplate } from '@/rules/constellationTemplates';
import { Text } from '@/ui/controls';
import { Caps } from '@/ui/night/Caps';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { TemplatePreview } from './TemplatePreview';

type Id = ConstellationTemplate['id'];
type Props = { value: Id; onChange: (id: Id) => void };

/** What the constellation begins with. */
export function TemplatePicker({ value, onChange }: Props) {
  // Builds the row for both halves of the list, so the blank template and the premade ones are
  // chosen in the same way.
  const choice = (t: ConstellationTemplate) => (
    <TemplateChoice key={t.id} t={t} on={t.id === value} onPress={() => onChange(t.id)} />
  );
  // An id that is in no template leaves this undefined: no row is on then, and the preview is left
  // out.
  const chosen = CONSTELLATION_TEMPLATES.find(({ id }) => id === value);
  return (
    <View style={styles.column}>
      <View style={styles.heading}>
        <Caps>Start a constellation</Caps>
        <Text size={14} tone="muted">
          Pick a starting point. You can change every part of it afterwards.
        </Text>
      </View>
      <View accessibilityRole="radiogroup" accessibilityLabel="Start a constellation" style={styles.choices}>
        {CONSTELLATION_TEMPLATES.filter(({ id }) => id === 'blank').map(choice)}
        <View style={styles.ruled}>
          <Caps>Choose a premade template</Caps>
          <View style={styles.rule} />
        </View>
        {CONSTELLATION_TEMPLATES.filter(({ id }) => id !== 'blank').map(choice)}
      </View>
      {chosen && <TemplatePreview template={chosen} />}
    </View>
  );
}

type ChoiceProps = { t: ConstellationTemplate; on: boolean; onPress: () => void };

/**
 * One row of the radio group. Its label joins name and description, so a screen reader says both
 * as one choice.
 */
function TemplateChoice({ t, on, onPress }: ChoiceProps) {
  // The order of the styles below matters. The accent border of a chosen row comes after `edge`
  // and so wins over it, and the dimming of a press is added last, on top of either.
  const edge = useStrongEdge();
  const { color, rgb } = ACCENT_THEME[t.accent];
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={`${t.name}: ${t.what}`}
      aria-checked={on}
      onPress={onPress}
      style={({ pressed }) => [
        styles.choice,
        edge,
        on && { borderColor: color, backgroundColor: `rgba(${rgb},0.1)` },
        pressed && { opacity: 0.85 },
      ]}
    >
      {t.id === 'blank' ? (
        <View style={[styles.swatch, styles.blank]}>
          <Text size={18} weight="bold" allowFontScaling={false} tone="muted">
            +
          </Text>
        </View>
      ) : (
        <View style={[styles.swatch, { backgroundColor: color, boxShadow: `0 0 14px rgba(${rgb},0.45)` }]} />
      )}
      <View style={styles.texts}>
        <Text size={15} weight="bold">
          {t.name}
        </Text>
        <Text size={13} tone="muted">
          {t.what}
        </Text>
      </View>
    </Pressable>
  );
}

/**
 * The swatch has a fixed size of 36 by 36, which is why the plus sign in the blank one doesn't
 * grow with the system's font size.
 */
const styles = StyleSheet.create({
  column: { gap: 14 },
  heading: { gap: 4 },
  choices: { gap: 10 },
  ruled: { flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 4 },
  rule: { flex: 1, height: 1, backgroundColor: N.line2 },
  choice: {
    minHeight: 62,
    padding: 12,
    borderRadius: 18,
    borderWidth: 1.5,
    borderColor: N.line2,
    backgroundColor: N.bg,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
  },
  swatch: { width: 36, height: 36, borderRadius: 12 },
  blank: {
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: N.edge2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  texts: { flex: 1, minWidth: 0, gap: 1 },
});
