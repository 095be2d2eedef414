import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { type ReactElement, type ReactNode, useDeferredValue, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ConstellationDetail, ConstellationMember } from '@/core/constellationRecords';
import { arrowsLead, dragHidesKeyboard, tapsWithKeyboard } from '@/platform/lists';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { NothingListed } from '@/ui/NothingListed';
import { pressedIf, useSettled } from '@/ui/Settled';
import { useFromTop } from '@/ui/useFromTop';
import { useHeldPlace } from '@/ui/useHeldPlace';
import { MemberRow } from './MemberRow';
import { type MemberEntry, memberRows } from './memberRows';

type Props = {
  c: ConstellationDetail;
  query: string;
  /** In a column beside a nebula. */
  compact?: boolean;
  onPick: (member: ConstellationMember) => void;
  /** What stands at the end of a member's row. */
  trailing?: (member: ConstellationMember) => ReactNode;
  /** Scrolls away beneath the last member. */
  footer?: ReactElement;
  /** The space at both sides of the rows. */
  side?: number;
};

const keyOf = ({ key }: MemberEntry) => key;

/** Everybody in a constellation, by role. It scrolls by itself, because there can be hundreds. */
export function MemberList({ c, query, compact = false, onPick, trailing, footer, side = 8 }: Props) {
  const { bottom } = useSafeAreaInsets();
  const now = useNow(60_000);
  // Typing goes first.
  const wanted = useDeferredValue(query);
  const { ownerId, roles, members, voice, nebulas } = c;
  const rows = memberRows({ ownerId, roles, members, voice, nebulas }, wanted, now);

  // Whoever comes online pushes the others.
  const isStill = useSettled(rows.map(keyOf).join(), true);
  const list = useRef<LegendListRef>(null);
  useFromTop(list, wanted);

  function renderEntry({ item }: { item: MemberEntry }) {
    if (item.kind === 'heading') {
      const { title, color, count } = item;
      return <Heading title={title} color={color} count={count} compact={compact} />;
    }
    const { activity, ...row } = item;
    return (
      <MemberRow
        member={row.member}
        title={row.title}
        color={row.color}
        doing={activity?.text}
        inVoice={activity?.voice}
        compact={compact}
        onPick={onPick}
        trailing={trailing}
      />
    );
  }

  return (
    <View {...arrowsLead} style={styles.fill}>
      <LegendList
        ref={list}
        data={rows}
        extraData={renderEntry}
        keyExtractor={keyOf}
        renderItem={renderEntry}
        maintainVisibleContentPosition={useHeldPlace(list)}
        estimatedItemSize={compact ? 44 : 52}
        recycleItems={false}
        ListEmptyComponent={<NothingListed text={wanted.trim() ? 'Nobody by that name.' : 'No members.'} />}
        ListFooterComponent={footer}
        contentContainerStyle={{
          ...pressedIf(isStill),
          paddingTop: 0,
          paddingBottom: bottom + 24,
          paddingLeft: side,
          paddingRight: side,
        }}
        style={styles.fill}
        {...tapsWithKeyboard}
        {...dragHidesKeyboard}
      />
    </View>
  );
}

type HeadingProps = { title: string; color: string; count: number; compact: boolean };

/** However long the role's name is, the count stays. */
const Heading = ({ title, color, count, compact }: HeadingProps) => (
  <View accessible accessibilityRole="header" aria-level={2} style={styles.heading}>
    <Text size={compact ? 11 : 12} weight="bold" numberOfLines={1} style={[styles.caps, { color }]}>
      {title}
    </Text>
    <Text size={compact ? 11 : 12} weight="bold" style={[styles.caps, styles.count, { color }]}>
      {` — ${count}`}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  heading: { flexDirection: 'row', paddingHorizontal: 8, paddingTop: 16, paddingBottom: 6 },
  caps: { flexShrink: 1, textTransform: 'uppercase', letterSpacing: 0.96 },
  count: { flexShrink: 0 },
});
