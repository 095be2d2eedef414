/*
 * Lets the user pick chats, add a note and forward one message to them. The message is looked up
 * in the store by its id, while the possible targets come from the server and are filtered here by
 * the search text. Choices and note live in the state of `Forward`, and the rows get the choices
 * through the list's `extraData`. The button hands message, choices and note to `useForward`,
 * which sends them and then leaves the screen or shows why nobody was reached.
 */
import { LegendList } from '@legendapp/list/react-native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import { useShownBusy } from '@/core/patience';
import type { ForwardResult, ForwardTarget, Message } from '@/core/records';
import { useServer } from '@/core/serverData';
import { useSession } from '@/core/session';
import { isNebulaChat } from '@/core/stores/constellations';
import { findMessage, heldIn } from '@/core/stores/messages';
import { useStore } from '@/core/stores/store';
import { toggled } from '@/core/toggled';
import { fullName, nameOrYou, useNamed } from '@/messages/names';
import { growingField } from '@/platform/fields';
import { tapsWithKeyboard } from '@/platform/lists';
import { attachmentSummary, FORWARD_TARGETS_MAX, goneText, MESSAGE_MAX, shortBody } from '@/rules';
import { Button, SearchBox, SectionLabel, Text, TextBox } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { column } from '@/ui/layout';
import { NothingListed } from '@/ui/NothingListed';
import { NotLoaded } from '@/ui/NotLoaded';
import { inform } from '@/ui/overlays';
import { goBack, Screen } from '@/ui/Screen';
import { Settled } from '@/ui/Settled';
import { Skeleton } from '@/ui/Skeleton';
import { useTheme } from '@/ui/theme';
import { useIsThere } from '@/ui/useIsThere';
import { ForwardTargetRow, TARGET_HEIGHT } from './ForwardTargetRow';
import { forwardOnce } from './forwardOnce';

const TITLE = 'Forward message';
const FAILED = "Couldn't forward it.";

/** Sends a message on to other chats. Its address only names it: what it says comes from the chat itself. */
export function ForwardScreen({ mid }: { mid?: string }) {
  // Looked up once, on the first render. This copy remains as the fallback should the message drop
  // out of the held list later, so that the preview and a half-written note don't give way to
  // `NoMessage`.
  const [found] = useState(() => findMessage(mid));
  // Subscribes to the list the message is held in, so that an edit or a deletion shows in the
  // preview at once.
  const list = useStore((s) => found && s.messages[heldIn(found)]?.list);
  const message = list?.find(({ id }) => id === mid) ?? found;
  return message ? <Forward message={message} /> : <NoMessage />;
}

/** Its address names none, or one of a chat that wasn't opened yet. */
const NoMessage = () => (
  <Screen title={TITLE} scroll={false} contentStyle={styles.middle}>
    <EmptyScene
      small
      kind="search"
      title="No message to forward"
      text="Hold a message in a chat, then choose “Forward”."
    >
      <Button compact label="Back to chats" onPress={goBack} />
    </EmptyScene>
  </Screen>
);

function Forward({ message }: { message: Message }) {
  const { c } = useTheme();
  const { conversationId, senderId, body, attachments, forwarded, deleted } = message;
  const meId = useSession((s) => s.user?.id);
  // A nebula names me as it does everybody.
  const nameOf = isNebulaChat(conversationId) ? fullName : nameOrYou;
  // The name that a forwarded message carries wins over that of whoever sent this copy of it.
  const from = useNamed((people) => forwarded?.name ?? nameOf(people, senderId, meId));
  // `targets` stays undefined until there is an answer. The empty list needs that to tell its
  // cases apart: loaded but nothing to show, failed, or still loading.
  const { data: targets, problem, reload } = useServer(['forward-targets'], api.forwardTargets);
  const [search, setSearch] = useState('');
  // Holds ids, not rows. A chosen chat that the search hides therefore stays chosen, counts in the
  // footer and is sent to.
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const [note, setNote] = useState('');
  const { busy, error, forward } = useForward(targets);

  // The updater form works on the latest ids, so two quick taps on different rows both count.
  const toggle = (id: string) => setChosen((ids) => toggled(ids, id, FORWARD_TARGETS_MAX));
  // `renderTarget` stands outside this component and can't see its state. The list passes this
  // object on to it, and redraws rows whose data is the same when a choice changes.
  const shared: Shared = { chosen, onToggle: toggle };
  return (
    <Screen title={TITLE} scroll={false} unsaved={chosen.length > 0 || note !== ''}>
      <LegendList
        data={findTargets(targets ?? [], search)}
        extraData={shared}
        keyExtractor={keyOf}
        renderItem={renderTarget}
        estimatedItemSize={TARGET_HEIGHT}
        recycleItems={false}
        ListHeaderComponent={
          <>
            <View style={styles.top}>
              <View style={[styles.preview, { backgroundColor: c.surface }]}>
                <Text size={12} weight="bold" tone="muted" style={styles.from}>
                  {`From ${from}`.toUpperCase()}
                </Text>
                <Text size={15} numberOfLines={4}>
                  {deleted ? goneText(message) : shortBody(body) || attachmentSummary(attachments)}
                </Text>
              </View>
              <SearchBox
                value={search}
                onChangeText={setSearch}
                placeholder="Search people, groups and nebulas"
              />
            </View>
            {search === '' && targets && <SectionLabel>Recent</SectionLabel>}
          </>
        }
        ListEmptyComponent={
          targets ? (
            <NothingListed text={search ? `Nothing matches “${search}”.` : 'No chats to forward to yet.'} />
          ) : problem ? (
            <NotLoaded onTryAgain={reload} title="Couldn't load your chats." text={problem.message} />
          ) : (
            <Skeleton kind="chats" />
          )
        }
        contentContainerStyle={column}
        style={styles.fill}
        {...tapsWithKeyboard}
      />
      <View style={[styles.bottom, { borderColor: c.line }]}>
        <View style={[column, styles.foot]}>
          <TextBox
            multiline
            value={note}
            onChangeText={setNote}
            placeholder="Add a note (optional)"
            maxLength={MESSAGE_MAX}
            style={[styles.note, growingField]}
          />
          {error && (
            <Text tone="danger" size={14} accessibilityRole="alert">
              {error}
            </Text>
          )}
          <View style={styles.footer}>
            <Text tone="muted" size={14} accessibilityLiveRegion="polite" style={styles.fill}>
              {chosen.length > 0
                ? `Sending to ${chosen.length} of up to ${FORWARD_TARGETS_MAX}`
                : `Pick up to ${FORWARD_TARGETS_MAX}`}
            </Text>
            <Button
              compact
              label={busy ? 'Forwarding…' : 'Forward'}
              disabled={busy || chosen.length === 0}
              onPress={() => forward(message, chosen, note)}
            />
          </View>
        </View>
      </View>
    </Screen>
  );
}

/** Forwards, and leaves the screen once somebody has the message. Until then, choices and note stay. */
function useForward(targets: readonly ForwardTarget[] = []) {
  // Drives the button's label and its disabled state, besides turning a second call away.
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string>();
  // Asked again after the wait, because the user may have left the screen while the request was
  // under way.
  const isThere = useIsThere();
  useShownBusy(busy);

  async function forward(message: Message, to: readonly string[], note: string) {
    if (busy) return;
    setBusy(true);
    // Takes the last refusal away, so that it doesn't stand beside a new attempt.
    setError(undefined);
    const result = await forwardOnce(message, to, note);
    setBusy(false);
    // A failed request and an answer that names no reached chat both become a text here. Undefined
    // means that at least one chat has the message.
    const refusal = refusalOf(result.ok ? result.data : result);
    // Going back is only right while this screen is still there, as it would otherwise close
    // another one. A refusal shows above the footer if the screen is still there, and in a dialog
    // if it isn't. A full success after the user has left needs no word.
    if (refusal === undefined && isThere()) goBack();
    else if (refusal !== undefined && isThere()) setError(refusal);
    else if (refusal !== undefined) await inform(FAILED, refusal);
    // Past this line some chats were reached, so what follows only reports the others. The test of
    // `result.ok` is there for the type: a failed result has a refusal anyway.
    if (!result.ok || refusal !== undefined) return;
    const { sent, failed } = result.data;
    const [first] = failed;
    if (!first) return;
    // Only the first failure is named. With two chats reached and one titled “Book club” refused,
    // the dialog says “Forwarded to 2” and “Not sent to Book club:” with the reason. A chat that
    // isn't among the loaded targets becomes “one place”.
    const name = targets.find(({ conversationId }) => conversationId === first.conversationId)?.title;
    await inform(`Forwarded to ${sent.length}`, `Not sent to ${name ?? 'one place'}: ${first.reason}`);
  }
  return { busy, error, forward };
}

/** Also an answer that says "ok" may have reached nobody. */
function refusalOf(answer: ForwardResult | { message: string }): string | undefined {
  // `||` rather than `??`, since an empty message would leave the user with no visible error at
  // all.
  if ('message' in answer) return answer.message || FAILED;
  // One chat reached and two refused is no refusal here; the caller reports the first of those
  // two. None reached gives the first one's reason, or the general text if there is no reason.
  return answer.sent.length > 0 ? undefined : answer.failed[0]?.reason || FAILED;
}

const bare = (text: string) => text.toLowerCase().replace(/^[@#]/, '');

function findTargets(targets: readonly ForwardTarget[], search: string) {
  // Trimmed first, because a space before the sign would keep it from being stripped. A search of
  // spaces or a lone “#” leaves nothing to look for and so matches every target.
  const wanted = bare(search.trim());
  return targets.filter(({ title, subtitle }) =>
    [title, subtitle ?? ''].some((text) => bare(text).includes(wanted)),
  );
}

type Shared = { chosen: readonly string[]; onToggle: (id: string) => void };

/**
 * The same id that is kept in `chosen`, so a row keeps its identity while the search changes its
 * place.
 */
const keyOf = ({ conversationId }: ForwardTarget) => conversationId;

type Row = { item: ForwardTarget; index: number; extraData: Shared };

const renderTarget = ({ item, index, extraData }: Row) => {
  const { chosen, onToggle } = extraData;
  // At the limit only rows that aren't chosen are disabled. Chosen ones can still be tapped, which
  // is how the user makes room for another.
  const isChosen = chosen.includes(item.conversationId);
  return (
    <Settled at={index}>
      <ForwardTargetRow
        target={item}
        isChosen={isChosen}
        disabled={!isChosen && chosen.length >= FORWARD_TARGETS_MAX}
        onToggle={onToggle}
      />
    </Settled>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  middle: { justifyContent: 'center' },
  top: { gap: 12, paddingHorizontal: 16, paddingBottom: 4 },
  preview: { gap: 4, padding: 14, borderRadius: 16 },
  from: { letterSpacing: 0.7 },
  bottom: { borderTopWidth: StyleSheet.hairlineWidth },
  foot: { gap: 10, paddingHorizontal: 16, paddingVertical: 12 },
  note: { maxHeight: 100, paddingVertical: 12 },
  footer: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});
