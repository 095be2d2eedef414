/*
 * Spells out a template before anything is founded from it: its accent, its nebulas by category,
 * the roles members can pick, the house rules and the welcome. It keeps no state and asks for
 * nothing, so another template simply redraws the panel. `Part` gives the sections their heading
 * and spacing, `Line` the muted small print, and `NebulaLine` a row of the nebula list. Roles and
 * rules that are empty get a sentence in their place, so that their headings don't stand over
 * nothing.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ACCENT_THEME, ROLE_COLORS } from '@/rules';
import type { ConstellationTemplate, TemplateNebula } from '@/rules/constellationTemplates';
import { Text } from '@/ui/controls';
import { Caps } from '@/ui/night/Caps';
import { N } from '@/ui/night/palette';

/** What a constellation from this template will hold. */
export function TemplatePreview({ template }: { template: ConstellationTemplate }) {
  // Names serve as React keys below, and a rule's own text does too. Two categories, two pickable
  // roles, two equal rules, or two nebulas within one category must therefore not share theirs.
  const { name, accent, categories, rules, welcome } = template;
  const { color, name: accentName } = ACCENT_THEME[accent];
  // Roles that members can't give themselves are left out here. A template that has only such
  // roles shows the same "None yet" line as one without roles.
  const roles = template.roles.filter(({ selfAssign }) => selfAssign);
  return (
    <View accessibilityLiveRegion="polite" style={styles.panel}>
      <View style={styles.gap2}>
        <View style={styles.row}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text size={16} weight="bold" style={styles.fill}>
            What you'll get: {name}
          </Text>
        </View>
        <Line text={`Accent: ${accentName}`} />
      </View>
      <Part title="Nebulas">
        {categories.map((category) => (
          <View key={category.name} style={styles.category}>
            <Text size={11} weight="bold" tone="faint" style={styles.categoryName}>
              {category.name.toUpperCase()}
            </Text>
            {category.nebulas.map((nebula) => (
              <NebulaLine key={nebula.name} nebula={nebula} />
            ))}
          </View>
        ))}
      </Part>
      <Part title="Roles members can pick">
        {roles.length > 0 ? (
          <View style={[styles.row, styles.wrap]}>
            {roles.map((role) => (
              <View key={role.name} style={[styles.pill, styles.role]}>
                <View style={[styles.dot, { backgroundColor: ROLE_COLORS[role.color].dot }]} />
                <Text size={13}>{role.name}</Text>
              </View>
            ))}
          </View>
        ) : (
          <Line text="None yet. Add your own on a computer" />
        )}
      </Part>
      <Part title="House rules">
        {rules.length > 0 ? (
          rules.map((rule, at) => (
            <View key={rule} style={styles.rule}>
              <Line text={`${at + 1}.`} />
              <Text size={14} tone="ink2" style={[styles.fill, styles.line]}>
                {rule}
              </Text>
            </View>
          ))
        ) : (
          <Line text="None yet" />
        )}
      </Part>
      <Part title="Welcome new members see">
        <View style={styles.welcome}>
          <Text size={14} tone="ink2" style={styles.line}>
            {welcome ?? 'Welcome! (You write this yourself on a computer.)'}
          </Text>
        </View>
      </Part>
    </View>
  );
}

/**
 * Text nebulas get a "#", and every other kind gets the half circle. The pill names the roles a
 * nebula is kept for, and without `roles` it is left out.
 */
function NebulaLine({ nebula: { name, kind, roles } }: { nebula: TemplateNebula }) {
  return (
    <View style={[styles.row, styles.wrap]}>
      <Text size={14} tone="ink2">
        <Text size={14} tone="faint">
          {kind === 'text' ? '#' : '◖'}
        </Text>
        {` ${name}`}
      </Text>
      {roles && (
        <View style={styles.pill}>
          <Text size={12} style={{ color: N.tag }}>
            only {roles.join(', ')}
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * Keeps the same gap between heading and content in all four sections.
 */
const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.part}>
    <Caps>{title}</Caps>
    {children}
  </View>
);

/**
 * Also draws the numbers of the house rules, which count from the index: the rule at 0 is "1.".
 */
const Line = ({ text }: { text: string }) => (
  <Text size={14} tone="muted">
    {text}
  </Text>
);

/**
 * Where styles are combined, the later one wins: `role` after `pill` raises the vertical padding
 * from 2 to 5 and the radius from 11 to 15, and keeps the pill's background.
 */
const styles = StyleSheet.create({
  panel: {
    gap: 18,
    padding: 16,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.bg,
  },
  gap2: { gap: 2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  wrap: { flexWrap: 'wrap' },
  fill: { flex: 1 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  part: { gap: 8 },
  category: { gap: 6, marginBottom: 4 },
  categoryName: { letterSpacing: 0.6 },
  pill: { paddingHorizontal: 9, paddingVertical: 2, borderRadius: 11, backgroundColor: N.card2 },
  role: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingVertical: 5, borderRadius: 15 },
  rule: { flexDirection: 'row', gap: 8 },
  line: { lineHeight: 20 },
  welcome: { padding: 12, borderRadius: 14, backgroundColor: N.card2 },
});
