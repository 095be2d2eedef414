/*
 * Stacks up to three banners above the chats: for a lost connection, an announcement and an
 * unconfirmed email address. Each has its own condition, so several can stand at once. What was
 * dismissed or put off is read after mounting, and until `read` is true the two banners that
 * depend on it stay hidden. Otherwise a dismissed one would flash up first.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import type { AccountDetails, Announcement } from '@/core/records';
import { useAccount } from '@/core/stores/account';
import { useStore } from '@/core/stores/store';
import { openSettingsPage } from '@/navigation';
import { linkText } from '@/platform/buttons';
import { useAfter } from '@/ui/clocks';
import { IconButton, Text, TextButton } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { resendConfirm } from '@/ui/resendConfirm';
import { useTheme } from '@/ui/theme';
import { useBusy } from '@/ui/useBusy';
import { confirmEmailLater, dismissAnnouncement, readBannerChoices, useBannerChoices } from './bannerChoices';

/** What stands above the list of chats, if there is anything to say. */
export function Banners() {
  const connected = useStore((s) => s.connected);
  const announcement = useStore((s) => s.announcement);
  const account = useAccount((s) => s.account);
  // Only one dismissed id is compared, so an announcement with another id shows again. emailLater
  // is a time in milliseconds that the clock has to pass; it's checked when this draws, and no
  // timer here brings the banner back.
  const { read, dismissedId, emailLater } = useBannerChoices();
  useEffect(() => {
    readBannerChoices();
  }, []);
  return (
    <>
      {!connected && <Connecting />}
      {read && announcement && announcement.id !== dismissedId && <News announcement={announcement} />}
      {read && account?.emailVerified === false && Date.now() > emailLater && (
        <ConfirmEmail account={account} />
      )}
    </>
  );
}

/** A shorter break goes unmentioned. */
const PATIENCE_MS = 2500;

/**
 * Mounted anew with each break, so the wait begins again: a break of 2 seconds shows nothing, one
 * of 4 seconds shows this for about the last 1.5.
 */
function Connecting() {
  const { c } = useTheme();
  if (!useAfter(PATIENCE_MS)) return null;
  return (
    <Banner aria-live="polite" fill={c.surface}>
      <Icon name="refresh" size={18} color={c.muted} />
      <Text size={14} tone="muted">
        Connecting to Quivel…
      </Text>
    </Banner>
  );
}

function News({ announcement: { id, tone, body, linkUrl, linkLabel } }: { announcement: Announcement }) {
  const { c } = useTheme();
  // Any other tone gets the calmer colours and the info icon. An empty link label falls back to
  // the usual words just as a missing one does.
  const important = tone === 'important';
  return (
    <Banner role="alert" fill={important ? c.dangerSoft : c.accentSoft}>
      <Icon name={important ? 'alert' : 'info'} size={20} color={important ? c.danger : c.accentText} />
      <View style={styles.words}>
        <Text size={15} style={styles.text}>
          {body}
        </Text>
        {linkUrl && (
          <Text size={15} weight="bold" tone="accent" {...linkText(linkUrl)}>
            {linkLabel || 'Learn more'}
          </Text>
        )}
      </View>
      <IconButton
        name="close"
        label="Dismiss"
        size={18}
        box={24}
        hitSlop={10}
        onPress={() => dismissAnnouncement(id)}
      />
    </Banner>
  );
}

/**
 * Names the pending address before the current one, as that is the one still to be confirmed. Only
 * resending is held back while busy; the other two buttons keep working.
 */
function ConfirmEmail({ account: { pendingEmail, email } }: { account: AccountDetails }) {
  const { c } = useTheme();
  const { busy, run } = useBusy();
  return (
    <Banner fill={c.infoSoft}>
      <View style={styles.words}>
        <Text size={15} style={styles.text}>
          Confirm your email ({pendingEmail || email}) so you can always get back into your account.
        </Text>
        <View style={styles.actions}>
          <TextButton tone="info" label="Resend link" disabled={busy} onPress={() => run(resendConfirm)} />
          <TextButton
            tone="info"
            label="Change email"
            onPress={() => openSettingsPage('/settings/account')}
          />
          <TextButton tone="info" label="Later" onPress={confirmEmailLater} />
        </View>
      </View>
    </Banner>
  );
}

/**
 * The other view props, such as role and aria-live, reach the View, but a style among them would
 * be replaced by the one set here.
 */
const Banner = ({ fill, children, ...view }: ViewProps & { fill: string; children: ReactNode }) => (
  <View {...view} style={[styles.banner, { backgroundColor: fill }]}>
    {children}
  </View>
);

const styles = StyleSheet.create({
  banner: {
    marginHorizontal: 16,
    marginBottom: 8,
    padding: 12,
    borderRadius: 14,
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 10,
  },
  words: { flex: 1, gap: 4 },
  text: { lineHeight: 20 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 20, marginBottom: -8 },
});
