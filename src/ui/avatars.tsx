/*
 * Draws the round pictures of people and chats. `ChatAvatar` picks by the kind of chat: a group
 * goes to `GroupAvatar`, anything else to `Avatar` with the partner. `GroupAvatar` in turn builds
 * on `Avatar` when the group has no photo. Sizes of badges, dots and inner faces are derived from
 * the `size` passed in, so each picture keeps to one square, apart from a slight overhang of dot
 * and badge.
 */
import { StyleSheet, View } from 'react-native';
import type { Conversation, PresenceStatus } from '@/core/records';
import { Picture } from '@/platform/Picture';
import { colorsFor, initials } from '@/rules';
import { Text } from './controls';
import { Icon } from './Icon';
import { type AuthImageSource, avatarSource, groupPhotoSource } from './pictures';
import { StatusDot } from './StatusDot';
import { useTheme } from './theme';

/**
 * Without an `avatarVersion`, or with an empty one, the initials are drawn.
 */
type Face = { id: string; displayName: string; avatarVersion?: string | null };

type AvatarProps = {
  user: Face;
  size?: number;
  /**
   * Without it there is no dot, and `ring` and `mobile` have no effect.
   */
  status?: PresenceStatus;
  /** The colour of what lies beneath. */
  ring?: string;
  mobile?: boolean;
};

/** A person's photo, or their initials on colours of their own. Screen readers read the name beside it instead. */
export function Avatar({ user, size = 40, status, ring, mobile }: AvatarProps) {
  // Chosen by id, so a new display name leaves the colours as they are.
  const [fill, ink] = colorsFor(user.id);
  const face = user.avatarVersion ? (
    <RoundPhoto source={avatarSource(user.id, user.avatarVersion)} size={size} fill={fill} />
  ) : (
    <View
      aria-hidden
      style={[styles.centred, { width: size, height: size, borderRadius: size / 2, backgroundColor: fill }]}
    >
      <Text display size={Math.round(0.36 * size)} allowFontScaling={false} style={{ color: ink }}>
        {initials(user.displayName)}
      </Text>
    </View>
  );
  if (!status) return face;
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      {face}
      <StatusDot
        status={status}
        size={Math.max(10, Math.round(0.3 * size))}
        ring={ring}
        mobile={mobile}
        style={styles.dot}
      />
    </View>
  );
}

function RoundPhoto({ source, size, fill }: { source: AuthImageSource; size: number; fill: string }) {
  return (
    <Picture
      source={source}
      fadeMs={120}
      style={{ width: size, height: size, borderRadius: size / 2, backgroundColor: fill }}
    />
  );
}

type Group = Pick<Conversation, 'id' | 'members' | 'photoVersion'>;

/** A group's photo, or two of its members, one over the other. */
export function GroupAvatar({ chat, size = 48, ring }: { chat: Group; size?: number; ring?: string }) {
  const { c } = useTheme();
  const gap = ring ?? c.bg;
  // A lone member stands in for the second too, so that face is drawn twice; with no members both
  // are undefined.
  const [first, second = first] = chat.members ?? [];
  if (chat.photoVersion) {
    // At 48 the badge is 18; at 40 it would be 15, so the minimum of 16 holds.
    const badge = Math.max(16, Math.round(0.38 * size));
    return (
      <View aria-hidden style={{ width: size, height: size }}>
        <RoundPhoto source={groupPhotoSource(chat.id, chat.photoVersion)} size={size} fill={c.surface} />
        <View
          style={[
            styles.badge,
            {
              width: badge,
              height: badge,
              borderRadius: badge / 2,
              backgroundColor: c.surface2,
              borderColor: gap,
            },
          ]}
        >
          <Icon name="groups" size={0.66 * badge} color={c.ink2} strokeWidth={2.4} />
        </View>
      </View>
    );
  }
  // Nobody to show: the chat's own id picks the colours.
  if (!first || !second) return <Avatar user={{ id: chat.id, displayName: '?' }} size={size} />;
  // At 48 each face takes 33, so the two overlap by 18. The second is drawn at 28, as its border
  // adds 2.5 on either side and brings it back to 33.
  const face = Math.round(0.68 * size);
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      <Avatar user={first} size={face} />
      <View style={[styles.second, { borderColor: gap, backgroundColor: gap }]}>
        <Avatar user={second} size={face - 5} />
      </View>
    </View>
  );
}

/**
 * The presence props count for a chat with a partner; a group drops them.
 */
type ChatAvatarProps = Omit<AvatarProps, 'user'> & { chat: Group & Pick<Conversation, 'kind' | 'partner'> };

export function ChatAvatar({ chat, size = 52, ring, ...presence }: ChatAvatarProps) {
  if (chat.kind === 'group') return <GroupAvatar chat={chat} size={size} ring={ring} />;
  // A chat without a partner still gets a face, coloured by the chat's id.
  const partner = chat.partner ?? { id: chat.id, displayName: '?' };
  return <Avatar user={partner} size={size} ring={ring} {...presence} />;
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  dot: { position: 'absolute', right: -1, bottom: -1 },
  badge: {
    position: 'absolute',
    right: -2,
    bottom: -2,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  second: { position: 'absolute', right: 0, bottom: 0, borderWidth: 2.5, borderRadius: 999 },
});
