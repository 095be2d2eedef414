/*
 * Lists the people in the call in a sheet, one row each, marking who shares a screen and whom a
 * moderator muted. The ids come from the call, the names from the people store and the marks from
 * the nebula's voice entry, and they are joined here by id. A press closes the sheet and, for
 * anybody but me, opens their member sheet.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import { useMyId } from '@/calls/screen/callFacts';
import { useVoiceEntry } from '@/calls/voiceEntry';
import { useStore } from '@/core/stores/store';
import { Text } from '@/ui/controls';
import { Face } from '@/ui/night/Face';
import { Glyph } from '@/ui/night/glyphs';
import { Live } from '@/ui/night/Live';
import { NightModal } from '@/ui/night/NightModal';
import { N } from '@/ui/night/palette';
import { openMemberSheet } from '../members/memberSheet';
import { useIdsHere } from './voiceHere';

/** Everybody in the call by name, and the way to what one can do with them. */
export function WhoSheet({ onClose }: { onClose: () => void }) {
  const ids = useIdsHere();
  const cid = useCall((s) => s.voice?.constellationId ?? '');
  const people = useStore((s) => s.people);
  // Without a voice entry both lists are empty, and the rows are drawn without marks.
  const { muted = [], sharing = [] } = useVoiceEntry() ?? {};
  const meId = useMyId();
  return (
    <NightModal fit accessibilityLabel="People in voice" onClose={onClose}>
      <Text display size={20} accessibilityRole="header" style={styles.title}>
        In voice · {ids.length}
      </Text>
      <ScrollView>
        {ids.flatMap((id) => {
          const person = people[id];
          // An empty array makes flatMap leave out somebody whose record isn't in the store. The
          // title counts ids, so it still includes them.
          if (!person) return [];
          const isMuted = muted.includes(id);
          const shares = sharing.includes(id);
          // The marks at the end of the row are pictures, so the label puts them into words: "Ana
          // Ito, muted by a moderator".
          const label = [
            person.displayName,
            isMuted && 'muted by a moderator',
            shares && 'sharing their screen',
          ];
          return (
            <Pressable
              key={id}
              accessibilityRole="button"
              accessibilityLabel={label.filter(Boolean).join(', ')}
              android_ripple={{ color: N.line2 }}
              onPress={() => {
                // Closes first, so that the member sheet doesn't open over this one. A press on my
                // own row does no more than close.
                onClose();
                if (id !== meId) openMemberSheet(cid, id);
              }}
              style={({ pressed }) => [styles.row, pressed && { backgroundColor: N.card2 }]}
            >
              <Face me={id === meId} user={person} size={38} />
              <View style={styles.who}>
                <Text size={15} weight="bold" numberOfLines={1} style={styles.name}>
                  {person.displayName}
                </Text>
                {id === meId && (
                  <Text size={12} tone="faint">
                    you
                  </Text>
                )}
              </View>
              {shares && <Live small />}
              {isMuted && <Glyph name="micSlash" color={N.amber} />}
            </Pressable>
          );
        })}
      </ScrollView>
    </NightModal>
  );
}

/**
 * In a narrow row the name shrinks and is cut, which keeps the "you" beside it in sight.
 */
const styles = StyleSheet.create({
  title: { paddingBottom: 8 },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12, borderRadius: 12 },
  who: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  name: { flexShrink: 1 },
});
