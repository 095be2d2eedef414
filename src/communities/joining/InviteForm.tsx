/*
 * Renders joining by an invite as a field and a separate footer, both fed by one `Invite` object.
 * Typing goes out through `type`, and the `entry` or `problem` that comes back decides what stands
 * beneath the field and whether the button can be pressed.
 */
import { StyleSheet, View } from 'react-native';
import { constellationLink } from '@/rules/inviteLinks';
import { Text, TextBox } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { PreviewCard } from './PreviewCard';
import { SheetError } from './SheetError';
import type { Invite } from './useInvite';

const HINT = 'Paste the invite link a friend sent you. Invites from friends also show up on your dashboard.';

export function InviteForm({ invite: { text, type, entry, problem } }: { invite: Invite }) {
  const edge = useStrongEdge();
  // A found entry goes before a problem, and a problem before the hint. The line is a polite live
  // region, so a problem is read out while the focus stays in the field.
  return (
    <>
      <TextBox
        autoFocus
        value={text}
        onChangeText={type}
        placeholder={constellationLink('AbC123')}
        accessibilityLabel="Invite link or code"
        autoCapitalize="none"
        autoCorrect={false}
        boxStyle={[styles.field, edge]}
        before={<Icon name="link" size={18} color={N.amber} />}
      />
      {entry ? (
        <PreviewCard entry={entry} />
      ) : (
        <Text size={14} accessibilityLiveRegion="polite" tone="muted" style={styles.line}>
          {problem ?? HINT}
        </Text>
      )}
    </>
  );
}

export function InviteFooter({ invite: { entry, join, busy, error } }: { invite: Invite }) {
  const label = entry ? `${entry.joined ? 'Open' : 'Join'} ${entry.name}` : 'Join';
  return (
    <View style={styles.footer}>
      <SheetError text={error} />
      <NightButton kind="green" height={52} label={label} busy={busy} disabled={!entry} onPress={join} />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { borderRadius: 14, borderWidth: 1, borderColor: N.edge, backgroundColor: N.bg, gap: 4 },
  line: { textAlign: 'center', lineHeight: 20, paddingHorizontal: 12 },
  footer: { gap: 10 },
});
