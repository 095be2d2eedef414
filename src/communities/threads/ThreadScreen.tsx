/*
 * Puts an open thread together from header, messages and composer, for trails and signals alike.
 * useThread supplies the thread, the message a trail hangs from, and whether loading failed. The
 * header and list don't wait for the thread, while the composer sends nothing until it is there.
 * The nebula's kind picks the header, the beginning and the notice for an empty list.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BegunWords } from '@/conversation/BegunWords';
import { ReconnectingStrip } from '@/conversation/ReconnectingStrip';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Text } from '@/ui/controls';
import { NotLoaded } from '@/ui/NotLoaded';
import { NightCenter } from '@/ui/night/NightCenter';
import { N } from '@/ui/night/palette';
import { RestingComposer, TimeOutBanner } from '../nebulas/TimedOut';
import { useCantPost } from '../nebulas/useCantPost';
import { InNebula } from './InNebula';
import { ThreadComposer } from './ThreadComposer';
import { SignalHeader, TrailHeader } from './ThreadHeader';
import { ThreadMessages } from './ThreadMessages';
import { TrailBeginning } from './TrailBeginning';
import { openThreadMenu } from './threadMenu';
import { useThread } from './useThread';

type RouteProps = { cid: string; nid: string; tid: string };

/**
 * The key mounts a new screen for another thread, so the composer's tick, for one, isn't carried
 * over. `covers` goes with the ground that the screen paints itself.
 */
export const ThreadRoute = ({ cid, nid, tid }: RouteProps) => (
  <InNebula covers cid={cid} nid={nid}>
    {(c, n) => <ThreadScreen key={tid} c={c} n={n} threadId={tid} />}
  </InNebula>
);

type Props = { c: ConstellationDetail; n: Nebula; threadId: string };

/** A trail under a message, or a signal of a forum. */
export function ThreadScreen({ c, n, threadId }: Props) {
  const { id: cid } = c;
  const { bottom } = useSafeAreaInsets();
  const { thread, parent, failed, tryAgain } = useThread(c.id, n, threadId);
  const isSignal = n.kind === 'forum';
  // Where only few post, everybody may answer all the same.
  const block = useCantPost(c, { ...n, readOnly: false });
  // Decides what a held message offers. The foot of the screen asks for more: the composer gives
  // way only if there is also the end of a time-out to show.
  const mayWrite = block === null;
  const Header = isSignal ? SignalHeader : TrailHeader;
  // A signal needs none, as its opening message is in the list itself. TrailBeginning copes with a
  // thread or parent that isn't there yet.
  const beginning = isSignal ? null : <TrailBeginning c={c} thread={thread} parent={parent} />;
  return (
    <AboveKeyboard style={[styles.fill, styles.ground, { paddingBottom: bottom }]}>
      <Header c={c} n={n} thread={thread} />
      <ReconnectingStrip night />
      <View style={styles.fill}>
        {failed ? (
          <NotLoaded onTryAgain={tryAgain} />
        ) : (
          <ThreadMessages
            cid={cid}
            threadId={threadId}
            answerId={thread?.answerMessageId ?? null}
            canAct={mayWrite}
            onHold={(message) => openThreadMenu(cid, isSignal, message, mayWrite)}
            beginning={beginning}
            empty={isSignal ? <Empty /> : undefined}
          />
        )}
      </View>
      {block && c.me.timedOutUntil ? (
        <>
          <TimeOutBanner until={c.me.timedOutUntil} />
          <BegunWords chatId={threadId} />
          <RestingComposer />
        </>
      ) : (
        <ThreadComposer c={c} n={n} threadId={threadId} isLoaded={thread !== undefined} />
      )}
    </AboveKeyboard>
  );
}

/**
 * Only signals get this; a trail's beginning already says that there are no replies.
 */
const Empty = () => (
  <NightCenter>
    <Text size={15} tone="muted" style={{ textAlign: 'center' }}>
      This signal is empty.
    </Text>
  </NightCenter>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  ground: { backgroundColor: N.bg },
});
