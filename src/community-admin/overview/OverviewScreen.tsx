/*
 * Lays out the form for a constellation's public face. SettingsOf passes the constellation for cid
 * to Overview, which binds its fields to the draft from useOverview. Two ways of saving meet here:
 * icon and banner color are saved as they are picked, while name, visibility, kind, tags and
 * description wait for the Save button. That button works only while something differs and no save
 * is running.
 */
import { StyleSheet, View } from 'react-native';
import { KindButton } from '@/communities/joining/KindButton';
import type { ConstellationDetail } from '@/core/constellationRecords';
import {
  CONSTELLATION_DESCRIPTION_MAX,
  CONSTELLATION_NAME_MAX,
  CONSTELLATION_TAGS_MAX,
} from '@/rules/constellations';
import { Card } from '@/ui/night/Card';
import { Chip } from '@/ui/night/Chip';
import { NightButton } from '@/ui/night/NightButton';
import { NightField } from '@/ui/night/NightField';
import { Segmented } from '@/ui/night/Segmented';
import { Section } from '../kit/Section';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { BannerColors } from './BannerColors';
import { IconPicker } from './IconPicker';
import { useOverview } from './useOverview';

/**
 * The ids are the values of visibility itself; "as const" keeps them literal, so that onChange can
 * pass them to edit. The longest name asks for a larger share of the width.
 */
const WHO_CAN_JOIN = [
  { id: 'invite', name: 'Invite only' },
  { id: 'public', name: 'Public' },
  { id: 'approval', name: 'With approval', flex: 1.3 },
] as const;

/** What a constellation shows of itself. */
export const OverviewScreen = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title="Overview">
    {(c) => <Overview key={c.id} c={c} />}
  </SettingsOf>
);

/**
 * Keyed by the constellation's id above, so another constellation starts with its own draft
 * instead of taking over these edits.
 */
function Overview({ c }: { c: ConstellationDetail }) {
  // With "Invite only" the kind and the tags are just hidden. They stay in the draft, are sent
  // with the rest, and show again when another choice is made. The tags can serve as keys because
  // the hook adds none twice.
  const { now, edit, addTag, removeTag, save, busy, isChanged } = useOverview(c);
  return (
    <SettingsScreen
      title="Overview"
      unsaved={isChanged}
      right={<NightButton label="Save" disabled={!isChanged || busy} onPress={save} />}
    >
      <IconPicker c={c} />
      <NightField
        label="Name"
        value={now.name}
        onChangeText={(name) => edit({ name })}
        max={CONSTELLATION_NAME_MAX}
        returnKeyType="done"
      />
      <BannerColors c={c} />
      <Section title="Who can join">
        <Card>
          <Segmented
            label="Who can join"
            options={WHO_CAN_JOIN}
            value={now.visibility}
            onChange={(visibility) => edit({ visibility })}
          />
        </Card>
      </Section>
      {now.visibility !== 'invite' && (
        <View style={styles.listing}>
          <KindButton type={now.type} onChange={(type) => edit({ type })} />
          {now.tags.map((tag) => (
            <Chip key={tag} tag label={`#${tag}`} onRemove={() => removeTag(tag)} />
          ))}
          {now.tags.length < CONSTELLATION_TAGS_MAX && <Chip dashed label="+ Tag" onPress={addTag} />}
        </View>
      )}
      <NightField
        count
        multiline
        label="Description"
        placeholder="What it's about, who it's for"
        value={now.description}
        onChangeText={(description) => edit({ description })}
        max={CONSTELLATION_DESCRIPTION_MAX}
      />
    </SettingsScreen>
  );
}

const styles = StyleSheet.create({
  listing: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
});
