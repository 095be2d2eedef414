import { useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { isQuiet, mutedUntilText } from '@/core/nebulaSections';
import { useCx } from '@/core/stores/constellations';
import { openCxNotifications } from '@/navigation';
import { chosenButton } from '@/platform/buttons';
import { MUTE_CHOICES, type MuteDuration } from '@/rules';
import { Text } from '@/ui/controls';
import { Caps } from '@/ui/night/Caps';
import { SpeakerGlyph, StarGlyph } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { NightModal } from '@/ui/night/NightModal';
import { N } from '@/ui/night/palette';
import { Radio } from '@/ui/night/Radio';
import { useLastShown } from '@/ui/night/sheetMotion';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { muteNebula, NOTIFY_WORDS, setNebulaNotify } from './nebulaSettings';
import { closeNebulaSheet, useNebulaSheet } from './nebulaSheet';

/** Draws the notifications of the nebula that `openNebulaSheet` names. */
export function NebulaSheetHost() {
  const open = useNebulaSheet((s) => s.open);
  const last = useLastShown(open);
  const c = useCx((s) => (last ? s.details[last.constellationId] : undefined));
  const nebula = c?.nebulas.find(({ id }) => id === last?.nebulaId);
  const isGone = open !== null && !nebula;
  useEffect(() => {
    if (isGone) closeNebulaSheet();
  }, [isGone]);
  if (!c || !nebula) return null;
  return (
    <NightModal
      fit
      visible={open !== null}
      accessibilityLabel={`${nebula.name} notifications`}
      onClose={closeNebulaSheet}
    >
      <ScrollView>
        <Notifications key={nebula.id} c={c} n={nebula} />
      </ScrollView>
    </NightModal>
  );
}

type Props = { c: ConstellationDetail; n: Nebula };

const Notifications = ({ c, n }: Props) => (
  <View style={styles.content}>
    <View style={styles.head}>
      {n.kind === 'voice' ? <SpeakerGlyph color={N.amber} /> : <StarGlyph color={N.amber} />}
      <Text size={18} weight="bold" numberOfLines={1} accessibilityRole="header" style={styles.name}>
        {n.name}
      </Text>
      <Text size={14} numberOfLines={1} tone="muted" style={styles.within}>
        · {c.name}
      </Text>
    </View>
    <Mute c={c} n={n} />
    <Text size={12} tone="faint">
      @mentions of you still come through.
    </Text>
    <Levels c={c} n={n} />
    <Pressable
      accessibilityRole="link"
      onPress={() => {
        closeNebulaSheet();
        openCxNotifications(c.id);
      }}
      style={styles.more}
    >
      <Text size={15} weight="bold" tone="accent">
        Notification settings for {c.name}…
      </Text>
    </Pressable>
  </View>
);

const SHORT: Record<MuteDuration, string> = {
  '1h': '1 hour',
  '8h': '8 hours',
  '24h': '24 hours',
  forever: 'Until I turn it on',
};

function Mute({ c, n }: Props) {
  const edge = useStrongEdge();
  const now = isQuiet(n) ? n.mutedUntil : null;
  // What it says stays until it closes: a button more or less would make the sheet jump.
  const [chosen, setChosen] = useState<{ duration: MuteDuration | null; until: string | null }>();
  const { until } = chosen ?? { until: now };

  /** Closes after a refusal too: it's told on the screen beneath. */
  async function mute(duration: MuteDuration | null) {
    const { open } = useNebulaSheet.getState();
    setChosen({ duration, until });
    await muteNebula(c, n, duration);
    // It may have been opened anew meanwhile.
    if (useNebulaSheet.getState().open === open) closeNebulaSheet();
  }

  return (
    <>
      <Caps>{until ? `Muted ${mutedUntilText(until)}` : 'Mute for'}</Caps>
      <View style={styles.durations}>
        {MUTE_CHOICES.map(({ duration, label }) => {
          const on = duration === chosen?.duration;
          return (
            <Pressable
              key={duration}
              accessibilityRole="button"
              accessibilityLabel={`Mute ${label.toLowerCase()}`}
              {...chosenButton(on)}
              onPress={() => {
                haptic.select();
                mute(duration);
              }}
              style={({ pressed }) => [
                styles.duration,
                edge,
                on && styles.picked,
                pressed && { backgroundColor: N.raised },
              ]}
            >
              <Text
                size={15}
                weight={on ? 'bold' : 'medium'}
                tone={on ? 'accent' : 'ink'}
                style={styles.howLong}
              >
                {SHORT[duration]}
              </Text>
            </Pressable>
          );
        })}
      </View>
      {until && <NightButton kind="amberOutline" label="Unmute now" height={46} onPress={() => mute(null)} />}
    </>
  );
}

function Levels({ c, n }: Props) {
  const edge = useStrongEdge();
  const rows = [
    { level: 'all', name: NOTIFY_WORDS.all },
    { level: 'mentions', name: NOTIFY_WORDS.mentions },
    { level: 'none', name: NOTIFY_WORDS.none },
    { level: null, name: `${c.name} default`, now: `Currently: ${NOTIFY_WORDS[c.me.notify]}` },
  ] as const;
  return (
    <>
      <Caps>Notify me about</Caps>
      <View accessibilityRole="radiogroup" accessibilityLabel="Notify me about" style={[styles.levels, edge]}>
        {rows.map((row) => {
          const { level, name } = row;
          const now = 'now' in row ? row.now : undefined;
          const on = (n.notify ?? null) === level;
          return (
            <Pressable
              key={level}
              accessibilityRole="radio"
              aria-checked={on}
              accessibilityLabel={now ? `${name}, ${now}` : name}
              onPress={() => {
                haptic.select();
                setNebulaNotify(c, n, level);
              }}
              style={({ pressed }) => [
                styles.level,
                now ? styles.last : styles.divided,
                pressed && { backgroundColor: N.card2 },
              ]}
            >
              <View style={styles.words}>
                <Text size={15} weight={on ? 'bold' : 'regular'} numberOfLines={2}>
                  {name}
                </Text>
                {now && (
                  <Text size={12} tone="muted">
                    {now}
                  </Text>
                )}
              </View>
              <Radio on={on} />
            </Pressable>
          );
        })}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  content: { gap: 12, paddingBottom: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1 },
  within: { flexShrink: 2, minWidth: 60 },
  durations: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  duration: {
    flexGrow: 1,
    flexBasis: '40%',
    minHeight: 46,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.card2,
  },
  howLong: { textAlign: 'center' },
  picked: { borderWidth: 1.5, borderColor: N.amber, backgroundColor: N.raised },
  levels: { borderRadius: 14, borderWidth: 1, borderColor: N.edge, overflow: 'hidden' },
  level: {
    minHeight: 50,
    paddingHorizontal: 14,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  divided: { borderBottomWidth: 1, borderBottomColor: N.line },
  last: { minHeight: 56 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  more: { minHeight: 44, justifyContent: 'center' },
});
