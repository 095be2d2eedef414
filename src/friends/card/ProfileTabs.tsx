/*
 * Shows a profile's board, mutuals and activity as tabs, leaving out those that have nothing to
 * show. The list of tabs is worked out anew from the profile at each render, while the state holds
 * just the id that was tapped and the greatest height so far. The tab on show is looked up from
 * the two, and its content gets the person's id and loads or draws the rest.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { Audience, ProfileView } from '@/core/records';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { ActivityFeed } from '../profile/ActivityFeed';
import { BoardTiles } from '../profile/BoardTiles';
import { MutualsList } from '../profile/MutualsList';

type Tab = { id: 'board' | 'mutuals' | 'activity'; name: string };

/**
 * The order here is the order on screen, and the first one is open until another is tapped. The
 * board may be missing from an answer, which counts as empty. One mutual friend and no
 * constellation make 1, enough for the mutuals tab, but my own profile never has it.
 */
function tabsOf({ board = [], counts, activityShown }: ProfileView, isMe?: boolean): Tab[] {
  const inCommon = counts.mutualFriends + counts.mutualConstellations;
  return [
    ...(board.length > 0 ? [{ id: 'board', name: 'Board' } as const] : []),
    ...(!isMe && inCommon > 0 ? [{ id: 'mutuals', name: 'Mutuals' } as const] : []),
    ...(activityShown ? [{ id: 'activity', name: 'Activity' } as const] : []),
  ];
}

type Props = { profile: ProfileView; isMe?: boolean; as?: Audience };

export function ProfileTabs({ profile, isMe, as }: Props) {
  const { c } = useTheme();
  const [chosen, choose] = useState<Tab['id']>();
  // A shorter tab leaves the sheet as high as it was.
  const [height, setHeight] = useState(0);
  const { id, displayName, board } = profile;
  const tabs = tabsOf(profile, isMe);
  // A tab that was chosen can vanish when the profile is loaded again, for instance once its last
  // tile is gone. The first one left then takes its place, and with none left nothing is drawn.
  const shown = tabs.find((tab) => tab.id === chosen) ?? tabs[0];
  if (!shown) return null;
  // The height only grows: after a tab of 300.4, measured as 301, one of 120 still gets a
  // minHeight of 301. Rounding up keeps the minimum from being less than the content needs.
  return (
    <View>
      <View accessibilityRole="tablist" style={[styles.tabs, { borderBottomColor: c.line }]}>
        {tabs.map((tab) => {
          // Comparing the objects themselves works because shown was taken from this very array.
          const isShown = tab === shown;
          return (
            <Pressable
              key={tab.id}
              accessibilityRole="tab"
              aria-selected={isShown}
              onPress={() => choose(tab.id)}
              style={[styles.tab, { borderBottomColor: isShown ? c.accent : 'transparent' }]}
            >
              <Text
                size={15}
                maxFontSizeMultiplier={1.5}
                weight={isShown ? 'bold' : 'medium'}
                tone={isShown ? 'ink' : 'muted'}
              >
                {tab.name}
              </Text>
            </Pressable>
          );
        })}
      </View>
      <View
        onLayout={({ nativeEvent }) => setHeight(Math.max(height, Math.ceil(nativeEvent.layout.height)))}
        style={[styles.content, { minHeight: height }]}
      >
        {shown.id === 'board' && <BoardTiles tiles={board} userId={id} />}
        {shown.id === 'mutuals' && <MutualsList userId={id} name={displayName} />}
        {shown.id === 'activity' && <ActivityFeed userId={id} name={displayName} as={as} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', gap: 20, borderBottomWidth: 1 },
  tab: { minHeight: 44, minWidth: 44, borderBottomWidth: 3, alignItems: 'center', justifyContent: 'center' },
  content: { paddingTop: 12 },
});
