/*
 * Draws the card that shows a person's invite link and lets them copy, share or reset it. The
 * state and the actions come from one `useInviteLink` call in the card, and the link field is
 * handed that same object, so both parts agree on whether there is a link. Until there is one,
 * copying, sharing and resetting are disabled and the field shows the `missing` text instead.
 * Resetting takes two steps: the button opens a question, and only its answer calls `reset`.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { isKeyPress } from '@/platform/buttons';
import Svg, { Circle, Path } from '@/platform/svg';
import { FRIEND_LINK_PITCH, friendLinkJoinedLine, friendLinkText } from '@/rules/friendLinks';
import { Button, Text, TextButton } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { ResetConfirm } from './ResetConfirm';
import { type InviteLink, useInviteLink } from './useInviteLink';

/** Invites people who aren't on Quivel yet. */
export function InviteLinkCard({ onShared }: { onShared?: () => void }) {
  const { c } = useTheme();
  const invite = useInviteLink(onShared);
  // While `asks` is true the question is open, and the button that opens it is disabled.
  const { link, asks, setAsks } = invite;
  return (
    <View style={[styles.card, { backgroundColor: c.accentSoft }]}>
      <TwoLights />
      <View style={styles.pitch}>
        <Text display size={20} accessibilityRole="header">
          Not on Quivel yet?
        </Text>
        <Text size={14} tone="muted">
          {FRIEND_LINK_PITCH}
        </Text>
      </View>
      <LinkField invite={invite} />
      <Button compact label="Share your invite link" icon="share" disabled={!link} onPress={invite.share} />
      <View style={styles.row}>
        <Text size={13} tone="muted" style={styles.fill}>
          {link && friendLinkJoinedLine(link.joined)}
        </Text>
        <TextButton compact label="Reset link" disabled={!link || asks} onPress={() => setAsks(true)} />
      </View>
      {asks && <ResetConfirm busy={invite.busy} onCancel={() => setAsks(false)} onReset={invite.reset} />}
      {invite.error && (
        <Text size={13} tone="danger" accessibilityRole="alert">
          {invite.error}
        </Text>
      )}
    </View>
  );
}

/**
 * An ordinary tap doesn't copy: touch needs a long press, and `onPress` copies only when
 * `isKeyPress` accepts the event, so that a keyboard, which has no long press to offer, can do it
 * too. The label for screen readers names the long press only when there is a link.
 */
function LinkField({ invite: { link, missing, copied, copy } }: { invite: InviteLink }) {
  const { c } = useTheme();
  // The text has to end with the code. The field cuts as many characters off the end as the code
  // has and draws the code there in bold, so for `ab12` the last four go and come back bold.
  const text = link && friendLinkText(link.code);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={text ? `Your invite link, ${text}. Long press to copy.` : 'Your invite link'}
      accessibilityHint={text ? 'Long press to copy' : undefined}
      disabled={!link}
      onLongPress={copy}
      onPress={(event) => isKeyPress(event) && copy()}
      style={({ pressed }) => [
        styles.field,
        { backgroundColor: c.field, borderColor: c.fieldLine, opacity: pressed ? 0.85 : 1 },
      ]}
    >
      <Icon name="link" size={18} color={c.muted} />
      {link && text ? (
        <Text size={15} numberOfLines={1} style={styles.fill}>
          {text.slice(0, -link.code.length)}
          <Text size={15} weight="bold">
            {link.code}
          </Text>
        </Text>
      ) : (
        <Text size={15} tone="faint" style={styles.fill}>
          {missing}
        </Text>
      )}
      <Text size={13} weight="bold" tone="online" accessibilityLiveRegion="polite">
        {copied && 'Copied!'}
      </Text>
    </Pressable>
  );
}

/**
 * Mere decoration, hidden from screen readers and from touches. The dotted curve starts at 12, 26
 * and ends at 68, 14, where the two lights stand, so moving a light means moving that end of the
 * path as well.
 */
function TwoLights() {
  const { c } = useTheme();
  return (
    <View aria-hidden pointerEvents="none" style={styles.lights}>
      <Svg width={84} height={38} viewBox="0 0 84 38">
        <Path
          d="M12 26Q38 -6 68 14"
          fill="none"
          stroke={c.accent}
          strokeWidth={1.6}
          strokeDasharray="1 6"
          strokeLinecap="round"
        />
        <Light x={12} y={26} r={3.5} />
        <Light x={68} y={14} r={4.5} />
      </Svg>
    </View>
  );
}

/**
 * A dot with a faint halo 2.6 times as wide. For the larger light, 4.5 gives a halo of 11.7, which
 * reaches up to 2.3 and right to 79.7, still inside the 84 by 38 drawing.
 */
function Light({ x, y, r }: { x: number; y: number; r: number }) {
  const { c } = useTheme();
  return (
    <>
      <Circle cx={x} cy={y} r={2.6 * r} fill={c.accent} opacity={0.2} />
      <Circle cx={x} cy={y} r={r} fill={c.accent} />
    </>
  );
}

/**
 * `lights` is placed absolutely, so it takes no room and no gap in the card's column.
 */
const styles = StyleSheet.create({
  card: { borderRadius: 22, padding: 18, gap: 12, overflow: 'hidden' },
  pitch: { gap: 4 },
  field: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 14,
  },
  fill: { flex: 1, minWidth: 0 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  lights: { position: 'absolute', top: 6, right: 8 },
});
