/*
 * Turns whatever a search finds into rows of one look: each exported component picks the picture,
 * the texts and the destination for its kind of result, and the shared Row draws them and handles
 * the press. Each press calls onOpen first and navigates second, so the caller can finish with the
 * search before another screen comes up. Names, counts and unread numbers come with the result;
 * only a person's presence is read live from the store.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { ConstellationCard, Nebula } from '@/core/constellationRecords';
import type { Conversation, Person } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { openChat, openDmWith, openPlace } from '@/navigation';
import { chatTitle, onMobile, shortCount } from '@/rules';
import { Avatar, ChatAvatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { N } from '@/ui/night/palette';
import { useTheme } from '@/ui/theme';
import type { ChatResult } from './searchEntries';
import type { SettingsPlace } from './settingsPlaces';

/** Called before the result opens. */
type Opens = { onOpen: () => void };

/**
 * Whatever isn't a group is a person, who may be found without having a chat yet; the optional
 * chaining then passes no chatId.
 */
export function ResultRow({ result, onOpen }: { result: ChatResult } & Opens) {
  if (result.kind === 'group') return <GroupRow chat={result.conversation} onOpen={onOpen} />;
  return <PersonRow user={result.user} chatId={result.conversation?.id} onOpen={onOpen} />;
}

const GroupRow = ({ chat, onOpen }: { chat: Conversation } & Opens) => (
  <Row
    picture={<ChatAvatar chat={chat} size={SIZE} />}
    title={chatTitle(chat)}
    detail={`Group · ${chat.memberCount} members`}
    onPress={() => {
      onOpen();
      openChat(chat.id);
    }}
  />
);

/**
 * A missing chatId decides two things together: the detail line offers to start a chat, and the
 * press goes by the user's id instead of a chat's. Keep both in step, so that the row does what it
 * says.
 */
function PersonRow({ user, chatId, onOpen }: { user: Person; chatId?: string } & Opens) {
  // Selecting this one entry redraws the row when this person's presence changes, not when
  // somebody else's does.
  const presence = useStore((s) => s.presence[user.id]);
  return (
    <Row
      picture={<Avatar user={user} size={SIZE} status={presence?.status} mobile={onMobile(presence)} />}
      title={user.displayName}
      detail={chatId ? `@${user.username}` : `@${user.username} · Start a chat`}
      onPress={() => {
        onOpen();
        if (chatId) openChat(chatId);
        else openDmWith(user.id);
      }}
    />
  );
}

type CxResult = { card: ConstellationCard; nebula: Nebula | null };

/**
 * Shows a constellation, or one nebula in it when nebula is set. The card is needed either way,
 * for the nebula's row names it and opens through its id.
 */
export function CxResultRow({ card, nebula, onOpen }: CxResult & Opens) {
  const isVoice = nebula?.kind === 'voice';
  const kind = isVoice ? 'Voice nebula' : 'Nebula';
  // A text nebula "judo" in "Kayaks" gets the title "# judo" and the detail "Nebula in Kayaks".
  // Its label is "Nebula judo in Kayaks", so that a screen reader doesn't read out the "#".
  const text = nebula
    ? {
        title: nebula.kind === 'text' ? `# ${nebula.name}` : nebula.name,
        detail: `${kind} in ${card.name}`,
        label: `${kind} ${nebula.name} in ${card.name}`,
      }
    : {
        title: card.name,
        detail: `Constellation · ${card.onlineCount} online`,
        label: `Constellation ${card.name}`,
      };
  return (
    <Row
      {...text}
      picture={
        nebula ? (
          <Tile icon={isVoice ? 'speaker' : 'sparkles'} fill={N.bg} ink={N.amber} />
        ) : (
          <ConstellationIcon c={card} size={SIZE} radius={RADIUS} />
        )
      }
      end={<Unread count={(nebula ?? card).unreadCount} />}
      onPress={() => {
        onOpen();
        // A null nebulaId stands for the constellation itself.
        openPlace({ constellationId: card.id, nebulaId: nebula?.id ?? null });
      }}
    />
  );
}

function Unread({ count }: { count: number }) {
  const { c } = useTheme();
  // Written as a negation so that a count that is undefined or NaN draws nothing either; `count <=
  // 0` would let both through.
  if (!(count > 0)) return null;
  return (
    <View style={[styles.unread, { backgroundColor: c.accentSoft }]}>
      <Text size={13} weight="bold" tone="accent">
        {shortCount(count)} new
      </Text>
    </View>
  );
}

export function SettingResultRow({ place, onOpen }: { place: SettingsPlace } & Opens) {
  const { c } = useTheme();
  return (
    <Row
      picture={<Tile icon="gear" fill={c.surface} ink={c.ink2} />}
      title={place.name}
      detail={place.where}
      onPress={() => {
        onOpen();
        place.open();
      }}
    />
  );
}

/**
 * The colours come from the caller because nebulas keep the night palette whatever the theme,
 * while settings follow the theme.
 */
const Tile = ({ icon, fill, ink }: { icon: IconName; fill: string; ink: string }) => (
  <View style={[styles.tile, { backgroundColor: fill }]}>
    <Icon name={icon} size={22} color={ink} />
  </View>
);

type RowProps = {
  picture: ReactNode;
  title: string;
  detail: string;
  /** Its two texts, unless given. */
  label?: string;
  /**
   * Stands after the texts, at the row's far edge.
   */
  end?: ReactNode;
  onPress: () => void;
};

/**
 * Without a label of its own, a row is announced as title and detail, such as "Privacy, " followed
 * by where that setting is found.
 */
function Row({ picture, title, detail, label, end, onPress }: RowProps) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label ?? `${title}, ${detail}`}
      android_ripple={{ color: c.line }}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface }]}
    >
      {picture}
      <View style={styles.lines}>
        <Text weight="bold" numberOfLines={1}>
          {title}
        </Text>
        <Text size={14} tone="muted" numberOfLines={1}>
          {detail}
        </Text>
      </View>
      {end}
    </Pressable>
  );
}

/**
 * The components above may use these two although they are declared later, since they read them
 * only when drawn, after the module has run. Tiles and constellation icons share both, which keeps
 * the pictures in one column alike.
 */
const SIZE = 48;
const RADIUS = 16;

/**
 * The row's minHeight equals the estimatedItemSize of the results list, so change them together.
 * `lines` takes the width that picture and end leave over, which makes a long title get cut
 * instead of pushing the end out.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 66,
    paddingHorizontal: 16,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
  },
  lines: { flex: 1, gap: 1 },
  tile: { width: SIZE, height: SIZE, borderRadius: RADIUS, alignItems: 'center', justifyContent: 'center' },
  unread: { paddingHorizontal: 10, paddingVertical: 4, borderRadius: 12 },
});
