import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ReconnectingStrip } from '@/conversation/ReconnectingStrip';
import { onLive } from '@/core/live/bus';
import { placeOfChat } from '@/core/stores/constellations';
import { refreshConversations } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { openPlace } from '@/navigation';
import { Button, Spinner, Text } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { useWide } from '@/ui/layout';
import { goBack } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';
import { ChatBar } from './ChatHeader';

/** The screen has to be off the stack before the night screens come onto it. */
const LEAVE_MS = 60;
const RETRY_MS = 3000;

/** Stands in for a chat that isn't held: a new one, one that is gone, or a nebula's, which lies on the night side. */
export function MissingChat({ id }: { id: string }) {
  const { c } = useTheme();
  const wide = useWide();
  const isGone = useSearch(id);
  return (
    <View style={[styles.fill, { backgroundColor: c.bg }]}>
      {!isGone && (
        <>
          <ChatBar />
          <ReconnectingStrip />
        </>
      )}
      <View style={styles.centred}>
        {isGone ? (
          <EmptyScene small kind="search" title="This chat isn't available.">
            {!wide && <Button label="Back" kind="secondary" compact onPress={goBack} />}
          </EmptyScene>
        ) : (
          <>
            <Spinner />
            <Text tone="muted">Opening the chat…</Text>
          </>
        )}
      </View>
    </View>
  );
}

/** Looks for the chat everywhere, until somebody could tell. True once nobody knows it. */
function useSearch(id: string) {
  const [isGone, setIsGone] = useState(false);
  useEffect(() => {
    let current = true;
    let timer: ReturnType<typeof setTimeout>;
    const search = async () => {
      clearTimeout(timer);
      const isFresh = await refreshConversations();
      // Most were only not there yet, and are no nebula's.
      if (!current || useStore.getState().conversations[id]) return;
      const place = await placeOfChat(id);
      if (!current) return;
      if (!place) {
        if (isFresh && place === null) setIsGone(true);
        else timer = setTimeout(search, RETRY_MS);
        return;
      }
      current = false;
      goBack();
      setTimeout(() => openPlace(place), LEAVE_MS);
    };
    search();
    const stop = onLive((kind) => {
      if (kind === 'connected') search();
    });
    return () => {
      current = false;
      clearTimeout(timer);
      stop();
    };
  }, [id]);
  return isGone;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  centred: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
});
