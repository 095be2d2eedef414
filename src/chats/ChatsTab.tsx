import { useFocusEffect } from 'expo-router';
import { use, useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { openNewChat } from '@/navigation';
import { searchKeys } from '@/platform/fields';
import { onSystemBack } from '@/platform/systemBack';
import { useStillBelow } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { InFrontContext } from '@/ui/useWhileSeen';
import { Fab } from './Fab';
import { Banners } from './list/Banners';
import { ChatList } from './list/ChatList';
import { SwipesToClose } from './list/SwipeToClose';
import { SearchPill } from './search/SearchPill';
import { SearchResults } from './search/SearchResults';

/** The app's first page: all chats, and the search for everything. */
export function ChatsTab() {
  const { c } = useTheme();
  const { top } = useSafeAreaInsets();
  const isInFront = use(InFrontContext);
  const [search, setSearch] = useState('');
  const query = search.trim();
  const clear = useCallback(() => setSearch(''), []);
  useBackFrom(search !== '', clear);
  const [isStill, onBannersLayout] = useStillBelow();
  useEffect(prepareChat, []);
  return (
    <View {...(query !== '' && searchKeys)} style={[styles.fill, { backgroundColor: c.bg, paddingTop: top }]}>
      <SearchPill value={search} onChange={setSearch} placeholder="Find a friend or chat" focusOnKey />
      {search === '' && (
        <View onLayout={onBannersLayout}>
          <Banners />
        </View>
      )}
      {query !== '' && <SearchResults query={query} onOpen={clear} />}
      {/* It keeps its place for when the search is over. */}
      <View pointerEvents={isStill ? undefined : 'none'} style={query === '' ? styles.fill : styles.hidden}>
        <InFrontContext value={isInFront && query === ''}>
          <SwipesToClose>
            <ChatList bare={search !== '' && query === ''} />
          </SwipesToClose>
        </InFrontContext>
      </View>
      <Fab label="New chat" icon="edit" onPress={openNewChat} />
    </View>
  );
}

const PREPARED_AFTER_MS = 500;

/** The code of a chat's screen is read before somebody taps the first one, which a phone would have to wait for. */
function prepareChat() {
  const timer = setTimeout(() => import('./ChatScreen'), PREPARED_AFTER_MS);
  return () => clearTimeout(timer);
}

/** The way back leads out of the search before it leads out of the app. */
function useBackFrom(isSearching: boolean, clear: () => void) {
  useFocusEffect(
    useCallback(() => {
      if (!isSearching) return;
      return onSystemBack(() => {
        clear();
        return true;
      });
    }, [isSearching, clear]),
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, hidden: { display: 'none' } });
