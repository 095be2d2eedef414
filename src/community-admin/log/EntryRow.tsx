/*
 * Draws one entry of the moderation log as a row: a tinted round mark, a sentence, and a fainter
 * line with the time. The wording comes from `moderationParts`, which is given the signed-in
 * person's id so that it can say "you". The mark is looked up here by the entry's action, apart
 * from the wording.
 */
import { StyleSheet, View } from 'react-native';
import type { ModerationEntry } from '@/core/constellationRecords';
import type { Person } from '@/core/records';
import { useSession } from '@/core/session';
import { clockTime } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { Glyph, type GlyphName } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { moderationParts } from './entries';

/**
 * An icon or a glyph; the row tests for the `icon` key to choose the component that draws it.
 */
type Mark = ({ icon: IconName } | { glyph: GlyphName }) & { color: string };

/**
 * In a Map, an action named like something that objects inherit, such as `constructor`, finds
 * nothing and falls to `OTHER`.
 */
const MODERATION_ICONS = new Map<string, Mark>([
  ['joined', { icon: 'addPerson', color: N.greenText }],
  ['left', { glyph: 'leave', color: N.muted }],
  ['kicked', { glyph: 'kick', color: N.redText }],
  ['banned', { glyph: 'ban', color: N.redText }],
  ['unbanned', { glyph: 'ban', color: N.greenText }],
  ['timed_out', { glyph: 'timer', color: N.amber }],
  ['timeout_removed', { glyph: 'timer', color: N.greenText }],
  ['message_deleted', { icon: 'trash', color: N.redText }],
  ['voice_muted', { glyph: 'micSlash', color: N.amber }],
  ['voice_unmuted', { icon: 'mic', color: N.greenText }],
  ['voice_disconnected', { icon: 'hangup', color: N.redText }],
  ['request_approved', { icon: 'check', color: N.greenText }],
  ['request_denied', { icon: 'close', color: N.muted }],
  ['ownership_transferred', { glyph: 'crown', color: N.amber }],
]);

/**
 * For actions without a mark above, such as `role_created` or `nebula_deleted`.
 */
const OTHER: Mark = { glyph: 'shield', color: N.violetText };

/** What was done, by whom and to whom. */
export function EntryRow({ entry, nameOf }: { entry: ModerationEntry; nameOf: (person: Person) => string }) {
  const myId = useSession((s) => s.user?.id ?? '');
  // `extra` brings its own leading space and is '' when there is nothing to add. `target` and
  // `detail` are null then, and are left out together with the space or dot before them.
  const { actor, verb, target, extra, detail } = moderationParts(entry, myId, nameOf);
  const mark = MODERATION_ICONS.get(entry.action) ?? OTHER;
  // `accessible` makes the row one element for a screen reader. The mark is hidden from it, as the
  // sentence already says what was done.
  return (
    <View accessible style={styles.row}>
      <View aria-hidden style={styles.bubble}>
        {'icon' in mark ? (
          <Icon name={mark.icon} size={16} color={mark.color} />
        ) : (
          <Glyph name={mark.glyph} size={16} color={mark.color} />
        )}
      </View>
      <View style={styles.texts}>
        <Text size={14} tone="ink2">
          <Name>{actor}</Name> {verb}
          {target !== null && (
            <>
              {' '}
              <Name>{target}</Name>
            </>
          )}
          {extra}
        </Text>
        <Text size={12} tone="faint">
          {clockTime(entry.createdAt)}
          {detail !== null && ` · ${detail}`}
        </Text>
      </View>
    </View>
  );
}

/**
 * Repeats the size of the sentence it stands in, so the two have to change together.
 */
const Name = ({ children }: { children: string }) => (
  <Text size={14} weight="bold">
    {children}
  </Text>
);

const styles = StyleSheet.create({
  row: { paddingVertical: 8, flexDirection: 'row', gap: 12 },
  bubble: {
    width: 34,
    height: 34,
    borderRadius: 17,
    backgroundColor: N.card2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
