/*
 * Edits the kind, tags and description in the draft that `founding` holds, and keeps nothing of
 * its own.
 */
import { StyleSheet, View } from 'react-native';
import { CONSTELLATION_DESCRIPTION_MAX, CONSTELLATION_TAGS_MAX } from '@/rules/constellations';
import { Chip } from '@/ui/night/Chip';
import { NightField } from '@/ui/night/NightField';
import { KindButton } from './KindButton';
import type { Founding } from './useFounding';

/** How the directory will show a constellation that people may find. */
export function ListingFields({ founding: { form, change, addTag, removeTag } }: { founding: Founding }) {
  // Each tag is the key of its chip, so the draft must not hold the same one twice. The chip for
  // adding goes away once the tags reach their maximum, and is back after one is removed.
  return (
    <>
      <KindButton type={form.type} onChange={(type) => change({ type })} />
      <View style={styles.tags}>
        {form.tags.map((tag) => (
          <Chip key={tag} tag label={`#${tag}`} onRemove={() => removeTag(tag)} />
        ))}
        {form.tags.length < CONSTELLATION_TAGS_MAX && <Chip dashed label="+ Tag" onPress={addTag} />}
      </View>
      <NightField
        label="Description (shown in the directory)"
        placeholder="What it's about, who it's for"
        value={form.description}
        onChangeText={(description) => change({ description })}
        max={CONSTELLATION_DESCRIPTION_MAX}
        multiline
      />
    </>
  );
}

/**
 * Tags wrap onto further rows, so long ones don't run out of the sheet.
 */
const styles = StyleSheet.create({
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
