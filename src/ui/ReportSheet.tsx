/*
 * Takes a report about a person or a message in a bottom sheet and gives thanks once it's sent.
 * The form gathers a reason, details and whether to block, sends them in one request and passes
 * the outcome up, whereupon the sheet swaps the form for the thanks. The details are held by the
 * sheet and not by the form, because the sheet has to know whether typed text would be lost. On
 * closing, `onDone` hears whether a report went through.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { report } from '@/core/api/account';
import { SUPPORT_EMAIL } from '@/core/config';
import { firstName } from '@/core/format';
import { doUnseen } from '@/core/lostAnswers';
import type { ReportReason } from '@/core/records';
import { BottomSheet } from './BottomSheet';
import { Button, Checkbox, Notice, Text, TextBox } from './controls';
import { Icon } from './Icon';
import { useSheetFoot } from './sheetFoot';
import { type ReportTarget, reportTitle } from './sheets';
import { useTheme } from './theme';

const REPORT_REASONS: readonly { key: ReportReason; label: string }[] = [
  { key: 'harassment', label: 'Harassment or bullying' },
  { key: 'spam', label: 'Spam' },
  { key: 'hate', label: 'Hate' },
  { key: 'sexual', label: 'Sexual content' },
  { key: 'violence', label: 'Violence or threats' },
  { key: 'self_harm', label: 'Self-harm' },
  { key: 'other', label: 'Something else' },
];

const MAYBE_SENT = "Quivel didn't answer. Your report may have arrived, and sending it again does no harm.";

/**
 * What the thanks depend on: `reason` decides whether the emergency numbers are shown, `blocked`
 * how the text ends.
 */
type Sent = { reason: ReportReason; blocked: boolean };
type Props = {
  target: ReportTarget;
  /** Hears whether it was sent. */
  onDone: (isSent: boolean) => void;
};

/** Reports a person or a message. */
export function ReportSheet({ target, onDone }: Props) {
  // Undefined until a report went through, and nothing sets it back. It chooses between form and
  // thanks and is also what `onDone` is told.
  const [sent, setSent] = useState<Sent>();
  const [details, setDetails] = useState('');
  const first = firstName(target.name);
  // Shared by "Cancel", "Done" and the sheet's own closing: it answers false before the sending
  // and true after it.
  const close = () => onDone(sent !== undefined);
  // Only typed details count as unsaved, not a picked reason or a ticked box. They remain in the
  // state after the sending, hence the check of `sent`.
  return (
    <BottomSheet unsaved={!sent && details !== ''} label={reportTitle(target)} onClose={close}>
      {sent ? (
        <Thanks first={first} sent={sent} onDone={close} />
      ) : (
        <Form {...{ target, first, details, setDetails }} onSent={setSent} onCancel={close} />
      )}
    </BottomSheet>
  );
}

type FormProps = {
  target: ReportTarget;
  first: string;
  details: string;
  setDetails: (details: string) => void;
  onSent: (sent: Sent) => void;
  onCancel: () => void;
};

/**
 * It stays mounted when a sending fails, so reason, details and tick are still there for the next
 * try.
 */
function Form({ target, first, details, setDetails, onSent, onCancel }: FormProps) {
  const bottom = useSheetFoot();
  const [reason, setReason] = useState<ReportReason>();
  const [block, setBlock] = useState(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');

  const send = async () => {
    // The reason is the one thing that must be given. Without it this ends before `busy` is set,
    // and nothing is sent.
    if (!reason) return setError('Pick what’s wrong.');
    setBusy(true);
    setError('');
    const { userId, messageId, conversationId = '' } = target;
    // A report names a message or a person, not both: a target with the `messageId` "m1" and the
    // `userId` "u1" sends "m1" and its conversation, without the "u1".
    const about = messageId ? { messageId, conversationId } : { userId };
    // Details of nothing but spaces go out as undefined, the same as none. Blocking travels along
    // in this request, so there is no second call here that could fail by itself.
    const whole = { ...about, reason, details: details.trim() || undefined, block };
    // Failures are expected as a result with a message. If this threw, the next line would be
    // skipped and the button would stay busy.
    const result = await doUnseen(() => report(whole), MAYBE_SENT);
    setBusy(false);
    if (result.ok) onSent({ reason, blocked: block });
    else setError(result.message);
  };

  // The foot is added to the greatest height as well as to the padding, so it takes nothing from
  // the form: with a foot of 34 the limit is 674, and the last 54 of the content are padding.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      // What lies behind the phone's own bar doesn't count: "Send report" would stand there.
      style={[styles.scroll, { maxHeight: HIGHEST + bottom }]}
      contentContainerStyle={[styles.form, { paddingBottom: bottom + 20 }]}
    >
      <Text display size={22} accessibilityRole="header">
        {reportTitle(target)}
      </Text>
      <Text size={14} tone="muted" style={styles.intro}>
        {`What's wrong with it? Only the Quivel team sees reports. ${first} isn't told.`}
      </Text>
      {error !== '' && <Notice>{error}</Notice>}
      <View accessibilityRole="radiogroup" accessibilityLabel="Reason">
        {REPORT_REASONS.map(({ key, label }) => (
          <Reason key={key} label={label} chosen={key === reason} onPress={() => setReason(key)} />
        ))}
      </View>
      <TextBox
        value={details}
        onChangeText={setDetails}
        placeholder="Anything else we should know? (optional)"
        multiline
        maxLength={1000}
        style={styles.details}
      />
      <Checkbox value={block} onChange={setBlock}>
        <Text size={15}>Also block {first}</Text>
      </Checkbox>
      <View style={styles.buttons}>
        <Button compact kind="ghost" label="Cancel" onPress={onCancel} />
        <Button compact kind="danger" label="Send report" busy={busy} onPress={send} />
      </View>
      <Text size={12} tone="faint">
        Questions? {SUPPORT_EMAIL}
      </Text>
    </ScrollView>
  );
}

/**
 * Pressing the chosen one again leaves it chosen: a reason can be changed but not taken back.
 */
function Reason({ label, chosen, onPress }: { label: string; chosen: boolean; onPress: () => void }) {
  const { c } = useTheme();
  return (
    <Pressable accessibilityRole="radio" aria-checked={chosen} onPress={onPress} style={styles.reason}>
      <View style={[styles.ring, { borderColor: chosen ? c.accent : c.muted }]}>
        {chosen && <View style={[styles.dot, { backgroundColor: c.accent }]} />}
      </View>
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  );
}

function Thanks({ first, sent, onDone }: { first: string; sent: Sent; onDone: () => void }) {
  const { c } = useTheme();
  const bottom = useSheetFoot();
  // Both begin with a space because they are joined straight to the sentence before.
  const next = sent.blocked
    ? ` You've also blocked ${first}.`
    : ' If you feel unsafe, you can also block them from their profile.';
  return (
    <ScrollView style={styles.scroll} contentContainerStyle={[styles.thanks, { paddingBottom: bottom + 20 }]}>
      <View style={[styles.mark, { backgroundColor: c.onlineSoft }]}>
        <Icon name="check" size={28} color={c.onlineText} strokeWidth={2.6} />
      </View>
      <Text display size={22} accessibilityRole="header">
        Thanks for telling us
      </Text>
      <Text size={15} tone="ink2" style={styles.lines}>
        {`The Quivel team will look at it. ${first} won't know you reported them.${next}`}
      </Text>
      {sent.reason === 'self_harm' && (
        <Notice tone="info">
          If someone is in immediate danger, call 911. In the US you can call or text 988 to reach the Suicide
          & Crisis Lifeline any time.
        </Notice>
      )}
      <Button label="Done" onPress={onDone} />
    </ScrollView>
  );
}

/**
 * The form's greatest height without the foot. It may stand below the components, as they read it
 * only when they draw, after the whole module has run.
 */
const HIGHEST = 640;

const styles = StyleSheet.create({
  scroll: { flexShrink: 1 },
  form: { paddingHorizontal: 24, gap: 12 },
  intro: { lineHeight: 20 },
  reason: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 14 },
  ring: {
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
  label: { flex: 1 },
  details: { minHeight: 84, paddingVertical: 12, fontSize: 15, textAlignVertical: 'top' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 10 },
  thanks: { paddingHorizontal: 24, paddingTop: 8, gap: 14 },
  mark: { width: 56, height: 56, borderRadius: 28, alignItems: 'center', justifyContent: 'center' },
  lines: { lineHeight: 22 },
});
