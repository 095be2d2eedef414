import { Pressable, StyleSheet, View } from 'react-native';
import { CONSTELLATION_DESCRIPTION_MAX, CONSTELLATION_TAGS_MAX } from '@/rules/constellations';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Chip } from '@/ui/night/Chip';
import { NightField } from '@/ui/night/NightField';
import { N } from '@/ui/night/palette';
import { chooseKind, kindName } from './kinds';
import type { Founding } from './useFounding';

/** How the directory will show a constellation that people may find. */
export function ListingFields({ founding: { form, change, addTag, removeTag } }: { founding: Founding }) {
  const kind = kindName(form.type);

  async function choose() {
    const type = await chooseKind('What kind is it?', form.type);
    if (type) change({ type });
  }

  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={kind ? `Kind: ${kind}. Change` : 'Pick a kind'}
        onPress={choose}
        style={({ pressed }) => [styles.kind, !kind && { borderColor: N.amber }, pressed && { opacity: 0.8 }]}
      >
        <Text size={15} weight="medium" style={[styles.kindName, !kind && { color: N.amber }]}>
          {kind ? `Kind: ${kind}` : 'Pick a kind'}
        </Text>
        <Icon name="chevronDown" size={16} color={kind ? N.muted : N.amber} />
      </Pressable>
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

const styles = StyleSheet.create({
  kind: {
    minHeight: 48,
    paddingHorizontal: 14,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.edge,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  kindName: { flex: 1 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
