/*
 * Draws the row of a voice nebula, together with the people who are in it. The people come from
 * the voice entry; with nobody there the row is just a quiet name. Otherwise a dense row lists
 * names below it, and a roomier one shows faces beside a sentence on what goes on. Both follow who
 * is talking, while the spoken label of the row carries the facts for screen readers.
 */
import { StyleSheet, View } from 'react-native';
import { useCall } from '@/calls/engine/useCall';
import type { VoiceEntry } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { voiceLine } from '@/rules/nebulas';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { SpeakerGlyph } from '@/ui/night/glyphs';
import { Live } from '@/ui/night/Live';
import { N } from '@/ui/night/palette';
import {
  InVoiceCount,
  StackedFaces,
  TalkingFace,
  useTalking,
  useVoicePeople,
  VOICE_LIST_MAX,
} from '../nebulas/voiceFaces';
import { LockBadge, NebulaRow, type RowProps } from './NebulaRow';

/**
 * Without an entry the row still shows the nebula's name, its gate and that nobody is in it.
 */
type Props = RowProps & { entry?: VoiceEntry };

/** How many people a narrow column names. */
const NAMED = 6;

/**
 * The entry is taken out first, so that the rest can be passed on to NebulaRow as it is.
 */
export function VoiceRow({ entry, ...props }: Props) {
  const { nebula, gate, dense } = props;
  const people = useVoicePeople(entry);
  const count = people.length;
  // Worked out for dense rows too: they don't print it, but their label ends with it.
  const line = entry && count > 0 ? lineOf(entry, people, nebula.name) : '';
  // Facts that don't apply are false or undefined and are filtered out before joining. Two people
  // in a live "Lounge" give "Lounge, voice, 2 in voice, live", then a full stop and the line.
  const facts = [
    `${nebula.name}, voice`,
    count > 0 ? `${count} in voice` : 'nobody in it',
    entry?.live && 'live',
    gate && `only ${gate}`,
  ];
  return (
    <NebulaRow {...props} label={facts.filter(Boolean).join(', ') + (line && `. ${line}`)}>
      <View style={styles.line}>
        {count > 0 ? <SpeakerGlyph waves={2} color={N.greenText} /> : <SpeakerGlyph />}
        <Text
          size={15}
          weight={count > 0 ? 'medium' : 'regular'}
          numberOfLines={1}
          tone={count > 0 ? 'ink' : 'ink2'}
          style={styles.name}
        >
          {nebula.name}
        </Text>
        {gate !== undefined && <LockBadge gate={gate} />}
        {count > 0 && <InVoiceCount count={count} small={dense} />}
        {entry?.live && <Live small={dense} />}
      </View>
      {entry &&
        count > 0 &&
        (dense ? (
          <Names entry={entry} people={people} />
        ) : (
          <Faces entry={entry} people={people} line={line} />
        ))}
    </NebulaRow>
  );
}

/**
 * Sharing a screen is told before mere presence. Only the first sharer is looked up; if nobody
 * shares, or that person isn't among the people, the line is made from the first three people and
 * the full number.
 */
function lineOf({ sharing }: VoiceEntry, people: Person[], nebulaName: string) {
  const sharer = people.find(({ id }) => id === sharing[0]);
  if (!sharer) return voiceLine(people.slice(0, 3), nebulaName, people.length);
  const name = firstNameOf(sharer);
  // With several sharers, "a screen" keeps the sentence from sounding as if there were just one.
  return `${name} is sharing ${sharing.length > 1 ? 'a' : 'their'} screen`;
}

type PeopleProps = { entry: VoiceEntry; people: Person[] };

/** Who talks lights up. */
function Names({ entry: { nebulaId, sharing, muted }, people }: PeopleProps) {
  const talking = useTalking(nebulaId);
  // Nine people give six names and "and 3 more". With six or fewer this is 0 or less, and the last
  // line is left out.
  const others = people.length - NAMED;
  return (
    <View aria-hidden style={styles.names}>
      {people.slice(0, NAMED).map((person) => {
        // Talking changes the face and the colour of the name. The sign at the end of the line is
        // separate: sharing wins over a muted microphone, so somebody who does both shows only as
        // live.
        const talks = talking.has(person.id);
        return (
          <View key={person.id} style={styles.person}>
            <TalkingFace user={person} size={20} talking={talks} />
            <Text size={13} numberOfLines={1} tone={talks ? 'ink' : 'ink2'} style={styles.name}>
              {person.displayName}
            </Text>
            {sharing.includes(person.id) ? (
              <Live small />
            ) : (
              muted.includes(person.id) && <Icon name="micOff" size={13} color={N.faint} />
            )}
          </View>
        );
      })}
      {others > 0 && (
        <Text size={12} tone="muted">
          and {others} more
        </Text>
      )}
    </View>
  );
}

/**
 * A crowd larger than VOICE_LIST_MAX is stacked for those outside. Whoever is in the call gets
 * single faces that light up, cut off at that number; the count in the row above still covers
 * everybody.
 */
function Faces({ entry: { nebulaId }, people, line }: PeopleProps & { line: string }) {
  const talking = useTalking(nebulaId);
  // Without a call there is no voice, and the comparison with the nebula's id is false.
  const isInIt = useCall((s) => s.voice?.nebulaId === nebulaId);
  return (
    <View style={styles.faces}>
      {people.length > VOICE_LIST_MAX && !isInIt ? (
        <StackedFaces people={people} size={24} />
      ) : (
        people
          .slice(0, VOICE_LIST_MAX)
          .map((person) => (
            <TalkingFace key={person.id} user={person} size={24} talking={talking.has(person.id)} />
          ))
      )}
      <Text size={13} numberOfLines={1} tone="muted" style={styles.who}>
        {line}
      </Text>
    </View>
  );
}

/**
 * Names and faces start 26 points in, below the nebula's name rather than below the speaker glyph.
 */
const styles = StyleSheet.create({
  line: { minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, minWidth: 0 },
  names: { paddingLeft: 26, paddingBottom: 10, gap: 8 },
  person: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  faces: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingLeft: 26, paddingBottom: 10 },
  who: { flex: 1, minWidth: 0, marginLeft: 4 },
});
