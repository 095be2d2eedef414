/*
 * Shows and saves how one constellation notifies me: a mute, a general level, three switches and
 * the nebulas with a level of their own. The constellation's own settings go through save, which
 * shows the wanted value in the stored detail, sends the request and then refreshes the cards or
 * tells why it was refused. The rows hold no copy of a value; they are drawn from the detail, so a
 * change from elsewhere shows up as well. Levels of single nebulas take another way, through
 * pickLevel and setNebulaNotify, and don't share the busy guard of save.
 */
import { Pressable, StyleSheet } from 'react-native';
import { NOTIFY_WORDS, setNebulaNotify } from '@/communities/nebulas/nebulaSettings';
import { cx } from '@/core/api';
import type { NotifyChange } from '@/core/api/constellations';
import type {
  ConstellationDetail,
  ConstellationMe,
  ConstellationNotifications,
  Nebula,
  NotifyLevel,
} from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { serverNow } from '@/core/serverTime';
import { constellationAt } from '@/core/stores/constellationDetails';
import { refreshCards } from '@/core/stores/constellationLists';
import { cxSay } from '@/core/stores/constellations';
import { change } from '@/core/unsaved';
import { isMuted, MUTE_CHOICES, type MuteDuration, mutedLabel, muteUntil } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { chooseFrom } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';
import { ChoiceCard } from './kit/ChoiceCard';
import { Section } from './kit/Section';
import { SettingsOf, SettingsScreen } from './kit/SettingsScreen';
import { ToggleRow } from './kit/ToggleRow';

const NOTIFY_LEVELS: { level: NotifyLevel; what: string }[] = [
  { level: 'all', what: 'Every message you can see' },
  { level: 'mentions', what: 'You, @everyone or your roles' },
  { level: 'none', what: 'Only badges' },
];

/**
 * Keyed by every MuteDuration, so a duration added to the type without words here fails the type
 * check.
 */
const MUTE_WORDS: Record<MuteDuration, string> = {
  '1h': 'For 1 hour',
  '8h': 'For 8 hours',
  '24h': 'For 24 hours',
  forever: 'Until I turn it on',
};

/**
 * Stands in when the record has no notifications. Followed alerts are on here, so a missing record
 * must not be read as all switches off.
 */
const NOTIFY_DEFAULTS: ConstellationNotifications = {
  mutedUntil: null,
  ignoreEveryone: false,
  ignoreRoles: false,
  followAlerts: true,
};

type Props = { c: ConstellationDetail };

/** What one constellation tells me of. Everything is saved at once, by itself. */
export const NotificationSettings = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title="Notifications">
    {(c) => <Notifications key={c.id} c={c} />}
  </SettingsOf>
);

function Notifications({ c }: Props) {
  // Held once for the whole screen, so the mute, the levels and the switches share one guard.
  const { run } = useBusy();
  const { notify } = c.me;
  const notifications = c.me.notifications ?? NOTIFY_DEFAULTS;

  /** One change at a time: another one meanwhile is dropped. */
  const save = (body: NotifyChange, wanted: (me: ConstellationMe) => Partial<ConstellationMe>) =>
    run(async () => {
      haptic.select();
      // The function gets the current me and replaces only the wanted fields. A newer record that
      // arrives while the request is open therefore keeps its other fields, and a refusal takes
      // back this change alone.
      const result = await change(constellationAt(c.id), { me: (me) => ({ ...me, ...wanted(me) }) }, () =>
        cx.notifySettings(c.id, body),
      );
      // The cards are asked for again only after the server has accepted; a refusal shows its
      // message instead.
      if (result.ok) refreshCards();
      else cxSay(result.message);
    });

  // Merges into the me it is given, not into the notifications of this render, which may be older
  // by then. For example, set({ ignoreRoles: true }) on a record with ignoreEveryone true yields
  // both as true. A record without notifications starts from the defaults, so the result is always
  // complete.
  const set =
    (fields: Partial<ConstellationNotifications>) =>
    ({ notifications }: ConstellationMe) => ({
      notifications: { ...(notifications ?? NOTIFY_DEFAULTS), ...fields },
    });

  // The three keys have the same names in the request and in the record, so one key serves the
  // value shown, the body sent and the local change.
  const option = (key: 'ignoreEveryone' | 'ignoreRoles' | 'followAlerts') => ({
    value: notifications[key],
    onChange: (value: boolean) => save({ [key]: value }, set({ [key]: value })),
  });

  // Muting sends the duration, while the local record gets an end time worked out from serverNow,
  // so that a wrong device clock doesn't shift it. Unmuting passes null, which the && hands on
  // unchanged as mutedUntil. Pressing the level that is already chosen saves nothing.
  return (
    <SettingsScreen title="Notifications">
      <Text size={13} numberOfLines={1} tone="muted">
        {c.name}
      </Text>
      <MuteRow
        name={c.name}
        until={notifications.mutedUntil}
        onChange={(mute) => save({ mute }, set({ mutedUntil: mute && muteUntil(mute, serverNow()) }))}
      />
      <Section oneOf title="Notify me about">
        {NOTIFY_LEVELS.map(({ level, what }) => (
          <ChoiceCard
            key={level}
            name={NOTIFY_WORDS[level]}
            what={what}
            accessibilityLabel={`${NOTIFY_WORDS[level]}, ${what}`}
            on={level === notify}
            onPress={() => level !== notify && save({ level }, () => ({ notify: level }))}
          />
        ))}
      </Section>
      <Section title="Mentions">
        <Card>
          <ToggleRow label="Ignore @everyone and @here" {...option('ignoreEveryone')} />
          <ToggleRow label="Ignore role mentions" {...option('ignoreRoles')} />
          <ToggleRow
            last
            label="Trails and signals I follow"
            sub="New replies notify me"
            {...option('followAlerts')}
          />
        </Card>
      </Section>
      <OwnLevels c={c} />
    </SettingsScreen>
  );
}

/**
 * A null in until means no mute is stored; a null given to onChange asks to end the mute.
 */
type MuteProps = { name: string; until: string | null; onChange: (mute: MuteDuration | null) => void };

function MuteRow({ name, until, onChange }: MuteProps) {
  const now = useNow();
  // A stored time counts only while isMuted agrees for the present moment. Otherwise end is null,
  // and the switch is off although the record may still hold the old time.
  const end = isMuted({ mutedUntil: until }, now) ? until : null;

  async function toggle(on: boolean) {
    // Turning the switch off needs no question; turning it on must first learn for how long.
    if (!on) return onChange(null);
    const choices = MUTE_CHOICES.map(({ duration }) => ({ key: duration, label: MUTE_WORDS[duration] }));
    const mute = await chooseFrom(choices, `Mute ${name}`);
    // If the choice is dismissed nothing is saved, and since the switch is drawn from end, its
    // value doesn't change.
    if (mute) onChange(mute as MuteDuration);
  }

  const through = '@mentions of you still get through';
  return (
    <Card>
      <ToggleRow
        last
        label={`Mute ${name}`}
        sub={end ? `${mutedLabel(end, now)} · ${through}` : through}
        value={end !== null}
        onChange={toggle}
      />
    </Card>
  );
}

/** The nebulas that don't follow the constellation's own level. Voice has nothing to tell of. */
function OwnLevels({ c }: Props) {
  const nebulas = c.nebulas.filter(({ kind }) => kind !== 'voice');
  // Any level of its own counts, even 'none', which is a non-empty string and so passes the
  // filter. Only a nebula without a level follows the constellation.
  const own = nebulas.filter(({ notify }) => notify);

  async function add() {
    // Offers only nebulas without their own level; the others are changed by pressing their row.
    const others = nebulas.filter(({ notify }) => !notify);
    const id = await chooseFrom(
      others.map((nebula) => ({ key: nebula.id, label: `#${nebula.name}` })),
      'Pick a nebula',
    );
    // A dismissed choice matches no nebula, so the second question isn't asked.
    const nebula = others.find((one) => one.id === id);
    if (nebula) await pickLevel(c, nebula);
  }

  return (
    <Section title="Nebulas that differ">
      {own.length > 0 ? (
        <Card>
          {own.map((nebula) => (
            <OwnLevel key={nebula.id} c={c} nebula={nebula} last={nebula === own.at(-1)} />
          ))}
        </Card>
      ) : (
        <Text size={14} tone="muted">
          Every nebula follows the setting above.
        </Text>
      )}
      <NightButton kind="outline" label="+ Pick a nebula" onPress={add} />
    </Section>
  );
}

function OwnLevel({ c, nebula, last }: Props & { nebula: Nebula; last: boolean }) {
  // OwnLevels passes only nebulas with a level, so word is a text here although its type also
  // allows nothing.
  const word = nebula.notify && NOTIFY_WORDS[nebula.notify];
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`#${nebula.name}: ${word}`}
      onPress={() => pickLevel(c, nebula)}
      style={({ pressed }) => [styles.row, !last && styles.divided, pressed && { backgroundColor: N.card2 }]}
    >
      <Text size={15} numberOfLines={1} style={styles.nebula}>
        #{nebula.name}
        {nebula.kind === 'forum' ? ' (star chart)' : ''}
      </Text>
      <Text size={13} weight="medium" tone="accent">
        {word} ›
      </Text>
    </Pressable>
  );
}

/**
 * The key of the choice to have no own level. It has to differ from every NotifyLevel, because
 * both share one list of keys.
 */
const DEFAULT = 'default';

/**
 * Serves both a nebula that gets its first own level and one whose level is changed or given up.
 * The first choice names the constellation's present level, so that one can see what following it
 * would mean.
 */
async function pickLevel(c: ConstellationDetail, nebula: Nebula) {
  const choice = await chooseFrom(
    [
      {
        key: DEFAULT,
        label: `Use ${c.name}’s setting (${NOTIFY_WORDS[c.me.notify]})`,
        checked: !nebula.notify,
      },
      ...NOTIFY_LEVELS.map(({ level }) => ({
        key: level,
        label: NOTIFY_WORDS[level],
        checked: level === nebula.notify,
      })),
    ],
    `#${nebula.name}`,
  );
  // This has to come before the cast below, which would otherwise pass a dismissed choice on as a
  // level.
  if (!choice) return;
  haptic.select();
  // Null gives up the own level, so the nebula follows the constellation again and leaves the list
  // of those that differ.
  await setNebulaNotify(c, nebula, choice === DEFAULT ? null : (choice as NotifyLevel));
}

const styles = StyleSheet.create({
  row: {
    minHeight: 50,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  divided: { borderBottomWidth: 1, borderBottomColor: N.line },
  nebula: { flex: 1, minWidth: 0 },
});
