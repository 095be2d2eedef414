/*
 * Asks for somebody's recent activity and lists it, each item with a picture and two lines of
 * text. Shared takes the request and passes the data on to the function that draws the items. Both
 * a missing and an empty list end in the same quiet sentence.
 */
import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import type { ActivityItem, Audience } from '@/core/records';
import { useServer } from '@/core/serverData';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { activityLines } from './activityLines';
import { GameArt } from './GameArt';
import { Quiet, Shared } from './Shared';

type Props = {
  userId: string;
  name: string;
  /** My own, as they see it. */
  as?: Audience;
};

/** What somebody played and joined in the last month. */
export function ActivityFeed({ userId, name, as }: Props) {
  // The audience is part of the key, so that what friends see and what others see are held as
  // separate answers.
  const asked = useServer(['activity', userId, as], () => api.getActivity(userId, as));
  return (
    <Shared asked={asked} name={name}>
      {({ items }) =>
        items?.length ? (
          items.map((item) => (
            <Item key={`${item.kind} ${item.game ?? item.constellation?.id} ${item.at}`} item={item} />
          ))
        ) : (
          <Quiet text="Nothing in the last 30 days." />
        )
      }
    </Shared>
  );
}

function Item({ item }: { item: ActivityItem }) {
  const { game, cover, constellation } = item;
  // Worked out anew each minute, since the text depends on the time. If activityLines gives
  // nothing for an item, no row is drawn for it.
  const lines = activityLines(item, useNow(60_000));
  return (
    lines && (
      <View style={styles.row}>
        {constellation ? (
          <ConstellationIcon c={constellation} size={44} />
        ) : (
          <GameArt name={game ?? ''} width={44} radius={8} cover={cover} />
        )}
        <View style={styles.texts}>
          <Text size={14.5} weight="bold">
            {lines.title}
          </Text>
          <Text size={13} tone="muted">
            {lines.line}
          </Text>
        </View>
      </View>
    )
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 8 },
  texts: { flex: 1, minWidth: 0 },
});
