/*
 * Renders what is needed to found a constellation, as a form and a separate footer that share one
 * `Founding` object. The form sends each edit through `change` as a partial update and shows what
 * comes back in `form`, so no draft is kept here. The footer reads the same draft for its button
 * and starts the founding with `create`. Since both are fed by one object, a template picked in
 * the form renames and recolours the button at once.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Picture } from '@/platform/Picture';
import { hasTouchScreen } from '@/platform/touchScreen';
import { ACCENT_THEME } from '@/rules';
import { CONSTELLATION_NAME_MAX, CONSTELLATION_VISIBILITIES } from '@/rules/constellations';
import { CONSTELLATION_TEMPLATES, type ConstellationTemplate } from '@/rules/constellationTemplates';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Caps } from '@/ui/night/Caps';
import { ICON_CORNERS } from '@/ui/night/ConstellationIcon';
import { Glyph } from '@/ui/night/glyphs';
import { NightField } from '@/ui/night/NightField';
import { N } from '@/ui/night/palette';
import { Radio } from '@/ui/night/Radio';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { type PickedPhoto, pickSquarePhoto } from '@/ui/photos/pickPhotos';
import { ListingFields } from './ListingFields';
import { SheetError } from './SheetError';
import { TemplatePicker } from './TemplatePicker';
import type { Founding } from './useFounding';

/** What each choice means to the one who founds; the directory says it in other words. */
const WHO_CAN_JOIN = {
  invite: { name: 'Invite only', line: 'People join with your invite' },
  public: { name: 'Public', line: 'Anyone can find it and join' },
  approval: { name: 'Public, approval needed', line: 'A moderator lets people in' },
};

/**
 * The name takes the focus by itself only where there is no touch screen, since on one that would
 * bring the keyboard up over the sheet. The listing fields come last and only while `isListed`
 * holds. Their values belong to `form` and not to the fields.
 */
export function FoundingForm({ founding }: { founding: Founding }) {
  const edge = useStrongEdge();
  const { form, change, isListed } = founding;
  return (
    <>
      <View style={styles.head}>
        <IconTile icon={form.icon} onChange={(icon) => change({ icon })} />
        <View style={styles.name}>
          <NightField
            autoFocus={!hasTouchScreen}
            label="Name"
            placeholder="Friday Raid Club"
            value={form.name}
            onChangeText={(name) => change({ name })}
            max={CONSTELLATION_NAME_MAX}
            returnKeyType="done"
          />
        </View>
      </View>
      <TemplatePicker value={form.template} onChange={(template) => change({ template })} />
      <View style={styles.group}>
        <Caps>Who can join</Caps>
        <View accessibilityRole="radiogroup" accessibilityLabel="Who can join" style={[styles.choices, edge]}>
          {CONSTELLATION_VISIBILITIES.map((id, at) => {
            // Taken apart without a check, so each visibility in the rules needs its words in
            // `WHO_CAN_JOIN`.
            const { name, line } = WHO_CAN_JOIN[id];
            const on = id === form.visibility;
            // The label puts both texts into one, so that a screen reader says the choice with its
            // meaning, as in "Public: Anyone can find it and join". The dividing line is drawn
            // above each row but the first: three rows get two lines.
            return (
              <Pressable
                key={id}
                accessibilityRole="radio"
                accessibilityLabel={`${name}: ${line}`}
                aria-checked={on}
                onPress={() => change({ visibility: id })}
                style={({ pressed }) => [styles.choice, at > 0 && styles.divided, pressed && styles.pressed]}
              >
                <View style={styles.texts}>
                  <Text size={15} weight={on ? 'bold' : 'medium'}>
                    {name}
                  </Text>
                  <Text size={13} tone="muted">
                    {line}
                  </Text>
                </View>
                <Radio on={on} />
              </Pressable>
            );
          })}
        </View>
      </View>
      {isListed && <ListingFields founding={founding} />}
    </>
  );
}

/**
 * The icon is null until one is picked. `onChange` takes a photo only, so an icon can be replaced
 * from here but not removed.
 */
type IconProps = { icon: PickedPhoto | null; onChange: (icon: PickedPhoto) => void };

function IconTile({ icon, onChange }: IconProps) {
  // The picker may give a photo, 'denied' or nothing. Only a photo is passed on, so whoever backs
  // out or refuses access keeps the icon they had.
  async function choose() {
    const photo = await pickSquarePhoto('library', ICON_CORNERS);
    if (photo && photo !== 'denied') onChange(photo);
  }
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={icon ? 'Change the icon' : 'Choose an icon'}
      onPress={choose}
      style={({ pressed }) => [styles.tile, !icon && styles.noIcon, pressed && { opacity: 0.8 }]}
    >
      {icon ? (
        <Picture source={icon} style={styles.icon} />
      ) : (
        <>
          <Icon name="camera" size={22} color={N.amber} />
          <Text size={12} weight="bold" tone="accent">
            Icon
          </Text>
        </>
      )}
    </Pressable>
  );
}

/**
 * Stands apart from the form because the modal takes its footer separately from its content. The
 * error sits here too, right above the button that led to it.
 */
export function FoundingFooter({ founding: { form, busy, error, create } }: { founding: Founding }) {
  return (
    <View style={styles.footer}>
      <SheetError text={error} />
      <View style={styles.owner}>
        <Glyph name="crown" size={16} color={N.amber} />
        <Text size={13} tone="muted">
          You'll be the Owner
        </Text>
      </View>
      <CreateButton template={form.template} busy={busy} onPress={create} />
    </View>
  );
}

type CreateProps = { template: ConstellationTemplate['id']; busy: boolean; onPress: () => void };

/** In the colour that the constellation will have. */
function CreateButton({ template, busy, onPress }: CreateProps) {
  // When no template has this id, the empty object lets both defaults step in: no name, and gold
  // as the accent.
  const { name = '', accent = 'gold' } = CONSTELLATION_TEMPLATES.find(({ id }) => id === template) ?? {};
  // `color` fills the button and `on` is the ink upon it. `rgb` is set into `rgba(…,0.35)` for the
  // glow, so it has to be the bare channels with commas between them.
  const { color, rgb, on } = ACCENT_THEME[accent];
  // Also the spoken label, so a screen reader hears of the change to "Creating…" as well.
  const label = busy ? 'Creating…' : `Create ${name}`;
  // Busy goes before pressed: the button is at 0.6 while it works, and at 0.85 under a finger
  // otherwise. It is disabled meanwhile, so a second press can't found another one.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.create,
        { backgroundColor: color, boxShadow: `0 0 26px rgba(${rgb},0.35)` },
        { opacity: busy ? 0.6 : pressed ? 0.85 : 1 },
      ]}
    >
      <Text size={17} weight="bold" style={{ color: on, textAlign: 'center' }}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The side of the icon tile. The picture uses it too, so that it fills the tile, whose hidden
 * overflow then rounds its corners.
 */
const TILE = 76;

/**
 * Hidden overflow on `choices` keeps the background of a pressed row within the rounded frame.
 * `minWidth: 0` lets long texts shrink instead of pushing their neighbours out of the row.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-end', gap: 14 },
  name: { flex: 1, minWidth: 0 },
  tile: {
    width: TILE,
    height: TILE,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    overflow: 'hidden',
  },
  noIcon: { borderWidth: 1.5, borderStyle: 'dashed', borderColor: N.amber, backgroundColor: N.bg },
  icon: { width: TILE, height: TILE },
  group: { gap: 10 },
  choices: {
    borderRadius: 18,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.bg,
    overflow: 'hidden',
  },
  choice: {
    minHeight: 60,
    paddingHorizontal: 14,
    paddingVertical: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  divided: { borderTopWidth: 1, borderTopColor: N.line },
  pressed: { backgroundColor: N.card2 },
  texts: { flex: 1, minWidth: 0, gap: 1 },
  footer: { gap: 10 },
  owner: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  create: {
    minHeight: 54,
    paddingHorizontal: 20,
    borderRadius: 27,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
