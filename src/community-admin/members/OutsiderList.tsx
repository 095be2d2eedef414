/*
 * Draws a scrolling list of people from outside the constellation, and the card that shows one of
 * them; requests and bans share both. The parent owns the data and passes in the people, a problem
 * and a way to ask again, while its `render` makes the content of a row. Whether `people` is
 * undefined or an empty array decides between waiting or failure on one side and "nobody" on the
 * other.
 */
import { LegendList } from '@legendapp/list/react-native';
import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { wholeName } from '@/core/format';
import type { Person } from '@/core/records';
import { Text } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { NothingListed } from '@/ui/NothingListed';
import { NotLoaded } from '@/ui/NotLoaded';
import { Card } from '@/ui/night/Card';
import { Face } from '@/ui/night/Face';
import { Settled } from '@/ui/Settled';

/**
 * Rows are keyed by the user's id, so a person may be in a list once.
 */
type Outsider = { user: Person };

type Props<One extends Outsider> = {
  /** Undefined until they have come. */
  people: One[] | undefined;
  /**
   * Shown just while `people` is undefined: once a list has come, a later failure doesn't replace
   * it.
   */
  problem: { message: string } | null;
  reload: () => void;
  nobody: string;
  /**
   * Goes to the list as `extraData` too, so that rows are drawn again when this function changes.
   */
  render: (one: One) => ReactNode;
  footer?: ReactElement;
};

/** People who aren't members, each with what can be done about them. There may be many. */
export function OutsiderList<One extends Outsider>(props: Props<One>) {
  const { people, problem, reload, nobody, render, footer } = props;
  // Added to the padding at the end, so that the last card or the footer can be scrolled clear of
  // the screen's lower edge.
  const { bottom } = useSafeAreaInsets();
  // Rows keep state of their own, such as a button that's busy. With `recycleItems` on, that could
  // carry over to another person's row.
  return (
    <View style={styles.fill}>
      <LegendList
        data={people ?? []}
        extraData={render}
        keyExtractor={({ user }) => user.id}
        renderItem={({ item, index }) => (
          <Settled at={index} style={styles.item}>
            {render(item)}
          </Settled>
        )}
        estimatedItemSize={96}
        recycleItems={false}
        ListEmptyComponent={
          people ? (
            <NothingListed text={nobody} />
          ) : problem ? (
            <NotLoaded text={problem.message} onTryAgain={reload} />
          ) : (
            <Loading />
          )
        }
        ListFooterComponent={footer}
        contentContainerStyle={{ paddingBottom: bottom + 40 }}
        style={styles.fill}
      />
    </View>
  );
}

type CardProps = {
  user: Person;
  /**
   * Cut off after two lines, so a long reason for a ban doesn't stretch the card.
   */
  line: string;
  /** At the end of the line. */
  right?: ReactNode;
  /** Beneath it. */
  children?: ReactNode;
};

/**
 * The texts take the width between the face and `right`. Their `minWidth: 0` lets them shrink, so
 * a long name is cut short and doesn't push the button out.
 */
export const OutsiderCard = ({ user, line, right, children }: CardProps) => (
  <Card style={styles.card}>
    <View style={styles.person}>
      <Face user={user} size={40} />
      <View style={styles.texts}>
        <Text size={15} weight="bold" numberOfLines={1}>
          {wholeName(user)}
        </Text>
        <Text size={13} numberOfLines={2} tone="muted">
          {line}
        </Text>
      </View>
      {right}
    </View>
    {children}
  </Card>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  item: { paddingBottom: 10 },
  card: { padding: 12, gap: 12 },
  person: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
