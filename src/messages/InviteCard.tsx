/*
 * Shows the constellation that an invite link in a message leads to, with a button to join it or,
 * for a member, to open it. `InviteCard` looks the code up and chooses between nothing, a blank,
 * the invitation and a notice that the invite is dead. `Invitation` does the joining; when that is
 * refused, it asks for the preview again through `onRefused`, so the card can change to the
 * notice.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { cx } from '@/core/api';
import type { InvitePreview } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import type { ApiResult } from '@/core/http';
import { useServer } from '@/core/serverData';
import { joinByCode, useIsMember } from '@/core/stores/arriving';
import { cxSay, useCx, useCxAvailable } from '@/core/stores/constellations';
import { openPlace } from '@/navigation';
import { accentOf, plural } from '@/rules';
import { expiryOf, inviteCodeIn } from '@/rules/inviteLinks';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { BannerArt } from '@/ui/night/BannerArt';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { N } from '@/ui/night/palette';
import { inform } from '@/ui/overlays';
import { ThemeOverride } from '@/ui/theme';
import { useBusy } from '@/ui/useBusy';
import type { CardProps } from './cards';

/**
 * The blank and the card share this width. The banner is 2 narrower, for the card's border of 1 on
 * either side.
 */
const WIDTH = 280;

/** The constellation that a message's link invites to. It looks the same on both sides of the app. */
export function InviteCard({ message }: CardProps) {
  const code = inviteCodeIn(message.body) ?? '';
  const isAvailable = useCxAvailable();
  const { data, problem, reload } = useServer(
    ['invite', code],
    isAvailable ? () => lookUp(code) : undefined,
    {
      told: true,
    },
  );
  // A problem hides the card only while there is no data; an answer from before stays on show.
  if (!isAvailable || (problem && !data)) return null;
  // The blank keeps about the card's room free while the lookup runs.
  if (!data) return <View style={styles.blank} />;
  // Data with a null preview is an answer as well, and falls through to the notice below.
  if (data.preview) return <Invitation code={code} preview={data.preview} onRefused={reload} />;
  return (
    <ThemeOverride mode="night">
      <View style={[styles.card, styles.dead]}>
        <Label />
        <Text size={14} tone="ink2">
          This invite has expired or doesn't work any more.
        </Text>
      </View>
    </ThemeOverride>
  );
}

/**
 * Null says that the invite doesn't exist, which is different from having no data yet.
 */
type Found = { preview: InvitePreview | null };

/** That there is no such invite is an answer, too. */
async function lookUp(code: string): Promise<ApiResult<Found>> {
  const result = await cx.linkPreview(code);
  if (result.ok) return { ok: true, data: { preview: result.data } };
  // Only `not_found` becomes a success with nothing in it. Other errors stay errors, so a lost
  // connection doesn't make a good invite look expired.
  return result.error === 'not_found' ? { ok: true, data: { preview: null } } : result;
}

type Props = { code: string; preview: InvitePreview; onRefused: () => void };

function Invitation({ code, preview: { constellation: c, by, expiresAt }, onRefused }: Props) {
  const joined = useIsMember(c);
  const { busy, run } = useBusy();
  const { color, on } = accentOf(c);
  // No nebula is named, just the constellation.
  const open = () => openPlace({ constellationId: c.id, nebulaId: null });

  async function join() {
    // `run` may come back without a result, and then there is nothing to open or to report.
    const result = await run(() => joinByCode(code));
    if (!result) return;
    // A success opens the constellation at once and skips the reload below.
    if (result.ok) return open();
    // `front` is read from the store after the wait, not taken from the render, because it may
    // have changed while the request was under way. It decides which of the two ways shows the
    // refusal.
    if (useCx.getState().front) cxSay(result.message);
    else inform(`Couldn't join ${c.name}`, result.message);
    // The invite may have died since the card was drawn, so the preview is fetched anew.
    onRefused();
  }

  // The clock ticks once a minute, so the words on the expiry keep up while the card stays on
  // screen.
  const now = useNow(60_000);
  const from = by && `Invite from ${firstNameOf(by)}`;
  // Empty parts are dropped before joining, so no dot is left over when the inviter or the expiry
  // is missing. With neither, the text is empty and its line isn't drawn.
  const about = [from, expiryOf(expiresAt, now)].filter(Boolean).join(' · ');
  // The line under the card stands outside the night theme, because it lies on the chat's own
  // background.
  return (
    <View style={styles.column}>
      <ThemeOverride mode="night">
        <View style={styles.card}>
          <BannerArt c={c} width={WIDTH - 2} height={70} />
          <ConstellationIcon c={c} size={44} radius={14} border={N.card} style={styles.icon} />
          <View style={styles.row}>
            <View style={styles.texts}>
              <Label />
              <Text display size={18} weight="bold" numberOfLines={1}>
                {c.name}
              </Text>
              <View style={styles.counts}>
                <View style={styles.dot} />
                <Text size={12} numberOfLines={1} tone="ink2" style={styles.count}>
                  {`${c.onlineCount} online now · ${plural(c.memberCount, 'member')}`}
                </Text>
              </View>
            </View>
            <Pressable
              accessibilityRole="button"
              accessibilityLabel={`${joined ? 'Open' : 'Join'} ${c.name}`}
              aria-busy={busy}
              disabled={busy}
              onPress={joined ? open : join}
              style={({ pressed }) => [
                styles.button,
                { backgroundColor: color, opacity: busy ? 0.6 : pressed ? 0.85 : 1 },
              ]}
            >
              <Text size={14} weight="bold" style={{ color: on }}>
                {joined ? 'Open' : busy ? 'Joining…' : 'Join'}
              </Text>
            </Pressable>
          </View>
        </View>
      </ThemeOverride>
      {about !== '' && (
        <Text size={11} tone="faint" style={styles.about}>
          {about}
        </Text>
      )}
    </View>
  );
}

/**
 * Both the invitation and the notice of a dead invite carry this heading.
 */
const Label = () => (
  <Text size={10} weight="bold" numberOfLines={1} tone="muted" style={styles.label}>
    INVITE TO A CONSTELLATION
  </Text>
);

/**
 * The icon hangs over the banner's edge: it starts at 46 and is 44 high, so it ends at 90, while
 * the banner ends at 70. The row's top padding of 26 puts the texts at 96, just clear of it.
 * Change these numbers together.
 */
const styles = StyleSheet.create({
  column: { gap: 4 },
  blank: {
    width: WIDTH,
    maxWidth: '100%',
    height: 132,
    marginTop: 8,
    borderRadius: 16,
    backgroundColor: N.card2,
  },
  card: {
    width: WIDTH,
    maxWidth: '100%',
    marginTop: 8,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
    overflow: 'hidden',
    boxShadow: '0 0 18px rgba(255,165,74,0.12)',
  },
  dead: { padding: 14, gap: 6 },
  icon: { position: 'absolute', left: 12, top: 46 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: 12, paddingTop: 26 },
  texts: { flex: 1, minWidth: 0, gap: 1 },
  label: { letterSpacing: 0.6 },
  counts: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: N.online },
  count: { flex: 1 },
  button: { minHeight: 44, paddingHorizontal: 16, borderRadius: 22, justifyContent: 'center' },
  about: { marginLeft: 4 },
});
