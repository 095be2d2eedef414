/*
 * Draws the text fields of the profile form, with other content between the pronouns and the bio.
 * The fields hold nothing themselves: each shows its value from form.now and sends a change to
 * form.edit, which is given just the part that changed. If the profile failed to load, they can't
 * be edited, and empty pronouns or an empty bio are left out altogether.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { BIO_MAX, DISPLAY_NAME_MAX } from '@/rules';
import { PRONOUN_PICKS, PRONOUNS_MAX } from '@/rules/profiles';
import { Field, Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import type { ProfileForm } from './useProfileForm';

/** Name, pronouns and bio, with what stands between them. One that couldn't be loaded isn't shown as an empty one. */
export function AboutFields({ form, children }: { form: ProfileForm; children: ReactNode }) {
  const { displayName, pronouns, bio } = form.now;
  const editable = !form.profile.failed;
  // The visible labels count the letters, as in "About me · 12/" and the limit. The accessibility
  // labels leave the count out, so that the field's name stays the same while somebody types.
  return (
    <>
      <Field
        label={`Display name · ${displayName.length}/${DISPLAY_NAME_MAX}`}
        accessibilityLabel="Display name"
        value={displayName}
        onChangeText={(displayName) => form.edit({ displayName })}
        maxLength={DISPLAY_NAME_MAX}
        editable={editable}
      />
      {(editable || pronouns) && <Pronouns form={form} />}
      {children}
      {(editable || bio) && (
        <Field
          label={`About me · ${bio.length}/${BIO_MAX}`}
          accessibilityLabel="About me"
          value={bio}
          onChangeText={(bio) => form.edit({ bio })}
          maxLength={BIO_MAX}
          editable={editable}
          multiline
          style={styles.bio}
        />
      )}
    </>
  );
}

/**
 * The field and the chips write to the same text, so a pick is just a quicker way of typing it,
 * and whatever is typed replaces it.
 */
function Pronouns({ form }: { form: ProfileForm }) {
  const { c } = useTheme();
  const { pronouns } = form.now;
  const editable = !form.profile.failed;
  return (
    <View style={styles.column}>
      <Field
        label="Pronouns (optional)"
        accessibilityLabel="Pronouns"
        value={pronouns}
        onChangeText={(pronouns) => form.edit({ pronouns })}
        maxLength={PRONOUNS_MAX}
        editable={editable}
        placeholder="Type your own, or pick one"
      />
      <View style={styles.chips}>
        {PRONOUN_PICKS.map((pick) => {
          // A pick followed by a space still counts as chosen, but one with anything more typed
          // after it doesn't.
          const chosen = pronouns.trim() === pick;
          // A second tap on the chosen pick empties the field. That is why these are checkboxes: a
          // radio button couldn't be cleared, and pronouns are optional.
          return (
            <Pressable
              key={pick}
              accessibilityRole="checkbox"
              aria-checked={chosen}
              disabled={!editable}
              hitSlop={4}
              onPress={() => form.edit({ pronouns: chosen ? '' : pick })}
              style={[
                styles.chip,
                chosen
                  ? { borderColor: c.accent, backgroundColor: c.accentSoft }
                  : { borderColor: c.fieldLine },
              ]}
            >
              <Text size={14} weight="medium">
                {pick}
              </Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * A chip is 36 high and takes taps 4 beyond each edge, which makes 44. With a gap of 8 between
 * chips, those areas meet without overlapping.
 */
const styles = StyleSheet.create({
  column: { gap: 10 },
  bio: { minHeight: 96, paddingVertical: 12, textAlignVertical: 'top' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderRadius: 18,
  },
});
