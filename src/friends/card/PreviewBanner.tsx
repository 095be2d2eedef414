/*
 * Draws the band above the viewer's own profile: a title that names the audience, a failure with a
 * retry if there is one, the choice of audience and the edit button. It keeps no state of its own.
 * A press on a choice only calls back, and the title and the marked pill change when the caller
 * passes another audience.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { ApiFailure } from '@/core/http';
import type { Audience } from '@/core/records';
import { Text, TextButton } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

/**
 * Both the title and the pills come from this list, so an audience added here gets its choice and
 * its sentence together. The order is the one on screen.
 */
const AUDIENCES: { id: Audience; name: string; seen: string }[] = [
  { id: 'friend', name: 'A friend', seen: 'Preview: how a friend sees your profile' },
  { id: 'everyone', name: 'Anyone else', seen: 'Preview: how anyone else on Quivel sees your profile' },
];

type Props = {
  audience: Audience;
  onChoose: (audience: Audience) => void;
  /** Why the chosen ones' view isn't the one that is shown. */
  failure: ApiFailure | null;
  onTryAgain: () => void;
  onEdit: () => void;
};

/** Says whose eyes I see my profile with, and lends me others. */
export function PreviewBanner({ audience, onChoose, failure, onTryAgain, onEdit }: Props) {
  const { c } = useTheme();
  // The title is a polite live region, so a screen reader tells of the new audience after a switch
  // without cutting off what it is saying.
  const title = AUDIENCES.find(({ id }) => id === audience)?.seen;
  return (
    <View style={[styles.band, { backgroundColor: c.accentSoft }]}>
      <Text size={13.5} weight="bold" accessibilityLiveRegion="polite" style={styles.title}>
        {title}
      </Text>
      {failure && (
        <View style={styles.row} accessibilityRole="alert">
          <Text size={13} style={styles.fill}>
            {failure.message}
          </Text>
          <TextButton compact label="Try again" onPress={onTryAgain} />
        </View>
      )}
      <View style={styles.row}>
        <View accessibilityRole="radiogroup" accessibilityLabel="Who sees it" style={styles.chips}>
          {AUDIENCES.map(({ id, name }) => {
            // Follows the audience passed in and not the last press. The choices form a radio
            // group, and this value sets both the checked state and the colours. Pressing the
            // chosen one calls back as well.
            const isChosen = id === audience;
            return (
              <Pressable
                key={id}
                accessibilityRole="radio"
                aria-checked={isChosen}
                hitSlop={4}
                onPress={() => onChoose(id)}
                style={[styles.pill, { backgroundColor: isChosen ? c.accent : c.bg }]}
              >
                <Text size={14} weight="medium" tone={isChosen ? 'accentInk' : 'ink2'}>
                  {name}
                </Text>
              </Pressable>
            );
          })}
        </View>
        <Pressable
          accessibilityRole="button"
          hitSlop={4}
          onPress={onEdit}
          style={({ pressed }) => [styles.pill, { backgroundColor: c.ink, opacity: pressed ? 0.85 : 1 }]}
        >
          <Text size={14} weight="bold" style={{ color: c.bg }}>
            Edit
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * A pill is at least 36 high and its hit slop adds 4 above and 4 below, which makes 44 to press
 * on. The gap of 8 between the choices is just the slop of two neighbours, so their areas meet
 * without overlapping.
 */
const styles = StyleSheet.create({
  // The sheet's close button lies over its end.
  band: { paddingLeft: 20, paddingRight: 64, paddingVertical: 14, gap: 10 },
  title: { lineHeight: 18 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, flexShrink: 1 },
  pill: { minHeight: 36, borderRadius: 18, paddingHorizontal: 14, justifyContent: 'center' },
  fill: { flex: 1 },
});
