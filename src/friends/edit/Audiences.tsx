/*
 * Shows a row for each part of the profile whose audience can be chosen, and opens a menu when one
 * is tapped. The current choice is read from the form, and a new one goes back through form.edit,
 * so that nothing is sent from here. One function words the audiences for the rows and the menu
 * alike, which keeps the two the same.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { ProfilePart, ProfilePrivacy } from '@/core/records';
import { isOneOf } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { chooseFrom } from '@/ui/overlays';
import { useTheme } from '@/ui/theme';
import type { ProfileForm } from './useProfileForm';

type Part = keyof ProfilePrivacy;

/**
 * In the order of the rows. The title also heads the menu that its row opens.
 */
const PARTS: [part: Part, title: string][] = [
  ['board', 'Who sees your board'],
  ['activity', 'Who sees your activity'],
  ['mutuals', 'Mutual friends and constellations'],
];

/**
 * Both the choices of the menu, in their order, and the check on what comes back from it.
 */
const AUDIENCES = ['everyone', 'friends', 'only_me'] as const;

/**
 * Mutuals get their own wording for "everyone", because they can only be seen by somebody who has
 * them in common with me.
 */
function labelOf(part: Part, audience: ProfilePart) {
  if (audience === 'everyone') return part === 'mutuals' ? 'People who share them' : 'Everyone';
  return audience === 'friends' ? 'Friends' : 'Only me';
}

/** Who sees what of my profile. */
export function Audiences({ form }: { form: ProfileForm }) {
  const { c } = useTheme();
  // From 1.5 times the usual text size, the audience goes below the title instead of beside it,
  // where each would have about half the width.
  const isLarge = useWindowDimensions().fontScale >= 1.5;
  const { privacy } = form.now;
  const choose = async (part: Part, title: string) => {
    const items = AUDIENCES.map((key) => ({
      key,
      label: labelOf(part, key),
      checked: key === privacy[part],
    }));
    const chosen = await chooseFrom(items, title);
    // Whatever isn't one of the three audiences, as when nothing was chosen, leaves the form
    // alone. The other parts are copied along because edit takes privacy as a whole: with the
    // changed part alone, their settings would be lost.
    if (isOneOf(AUDIENCES, chosen)) form.edit({ privacy: { ...privacy, [part]: chosen } });
  };
  return (
    <View style={styles.column}>
      {PARTS.map(([part, title]) => {
        const audience = labelOf(part, privacy[part]);
        return (
          <Pressable
            key={part}
            accessibilityRole="button"
            accessibilityLabel={`${title}: ${audience}. Change`}
            android_ripple={{ color: c.line }}
            onPress={() => choose(part, title)}
            style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface }]}
          >
            <View style={[styles.texts, !isLarge && styles.beside]}>
              <Text size={15} style={!isLarge && styles.title}>
                {title}
              </Text>
              <Text size={15} weight="medium" tone="accent" style={!isLarge && styles.audience}>
                {audience}
              </Text>
            </View>
            <Icon name="chevronRight" size={18} color={c.faint} />
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The audience gets half of the row at most, so a long one like "People who share them" wraps
 * instead of pushing the title away.
 */
const styles = StyleSheet.create({
  column: { paddingVertical: 12 },
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 8,
    borderRadius: 8,
  },
  texts: { flex: 1 },
  beside: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { flex: 1 },
  audience: { flexShrink: 1, maxWidth: '50%', textAlign: 'right' },
});
