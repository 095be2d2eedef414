/*
 * Lets one constellation be picked for a board tile. The list comes from the dashboard request,
 * loses the entries that can't go on this tile, and is drawn as radio rows. A press only changes
 * local state; Done builds the tile and hands it to onDone.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { cx } from '@/core/api';
import { useServer } from '@/core/serverData';
import { Spinner, Text } from '@/ui/controls';
import { NotLoaded } from '@/ui/NotLoaded';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { useBoardDraft } from './boardDraft';
import type { EditorProps } from './EditBoard';
import { EditorFrame } from './EditorFrame';
import { Row } from './Row';

export function ConstellationEditor({ tile, onDone }: EditorProps<'constellation'>) {
  const board = useBoardDraft((s) => s.board);
  const { data, problem, reload } = useServer(['constellations for a board'], cx.dashboard);
  const [chosen, setChosen] = useState(tile?.constellationId);
  // Told apart by object identity, so tile has to be the very object that stands in the board. A
  // copy would count as another tile, and its own constellation would vanish from the list.
  const taken = board.flatMap((other) =>
    other.kind === 'constellation' && other !== tile ? other.constellationId : [],
  );
  // Stays undefined until there is data, which keeps "not loaded" apart from "loaded, but nothing
  // left". With a, b and c loaded, b invite-only and c on another tile, only a remains.
  const cards = data?.constellations.filter(
    ({ id, visibility }) => visibility !== 'invite' && !taken.includes(id),
  );

  return (
    <EditorFrame
      title="A constellation I love"
      ok={chosen !== undefined}
      unsaved={chosen !== tile?.constellationId}
      onDone={() => chosen !== undefined && onDone({ kind: 'constellation', constellationId: chosen })}
    >
      {!cards && (problem ? <NotLoaded text={problem.message} onTryAgain={reload} /> : <Spinner />)}
      {cards?.length === 0 && (
        <Text tone="muted">
          Only public or ask-to-join constellations you’re in can go on your board. Invite-only ones stay
          private.
        </Text>
      )}
      <View role="radiogroup" accessibilityLabel="A constellation I love">
        {cards?.map((card) => (
          <Row
            key={card.id}
            oneOf
            selected={card.id === chosen}
            left={<ConstellationIcon c={card} size={38} />}
            title={card.name}
            sub={`${card.memberCount.toLocaleString()} ${card.memberCount === 1 ? 'member' : 'members'}`}
            onPress={() => setChosen(card.id)}
          />
        ))}
      </View>
    </EditorFrame>
  );
}
