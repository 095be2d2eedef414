/*
 * Edits the status, its message and the time after which the message clears. Values are read from
 * form.now, the profile as edited so far, and changes go back through form.edit. Both choices open
 * a sheet and check its answer before storing it. ClearsLine then tells when the message will end,
 * for the edits as they stand.
 */
import { StyleSheet, View } from 'react-native';
import { dotFor, isOneOf, STATUS_LABEL, STATUS_TEXT_MAX } from '@/rules';
import {
  isStatusClearAfter,
  STATUS_CLEAR_AFTER,
  STATUS_CLEAR_LABEL,
  statusClearEndsAt,
  statusEndsLine,
} from '@/rules/statusClear';
import { useNow } from '@/ui/clocks';
import { Field, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { chooseFrom } from '@/ui/overlays';
import { StatusDot } from '@/ui/StatusDot';
import { useTheme } from '@/ui/theme';
import { ChoiceButton } from './ChoiceButton';
import type { ProfileForm } from './useProfileForm';

/**
 * Sets the order in the sheet and is also the list its answer is checked against.
 */
const STATUSES = ['online', 'away', 'dnd', 'invisible'] as const;

export function StatusField({ form }: { form: ProfileForm }) {
  const { status } = form.now;
  const choose = async () => {
    const items = STATUSES.map((key) => ({ key, label: STATUS_LABEL[key], checked: key === status }));
    const chosen = await chooseFrom(items, 'Status');
    // Any answer that isn't one of the four, or none, leaves the form as it was.
    if (isOneOf(STATUSES, chosen)) form.edit({ status: chosen });
  };
  return (
    <View style={styles.column}>
      <Text size={14} weight="medium">
        Status
      </Text>
      <ChoiceButton
        label={`Status: ${STATUS_LABEL[status]}. Change`}
        disabled={!form.status.data}
        onPress={choose}
      >
        <StatusDot status={dotFor(status)} size={12} />
        <Text>{STATUS_LABEL[status]}</Text>
      </ChoiceButton>
    </View>
  );
}

/** What one is up to, and until when. */
export function StatusMessage({ form }: { form: ProfileForm }) {
  const { c } = useTheme();
  const { statusText, clearAfter } = form.now;
  const choose = async () => {
    const items = STATUS_CLEAR_AFTER.map((key) => ({
      key,
      label: STATUS_CLEAR_LABEL[key],
      checked: key === clearAfter,
    }));
    const chosen = await chooseFrom(items, 'Clear after');
    // The same guard as for the status: only a known key gets into the form.
    if (isStatusClearAfter(chosen)) form.edit({ clearAfter: chosen });
  };
  // The field can be typed in while the status is still loading and closes only on failure,
  // whereas the button waits for the data.
  return (
    <View style={styles.column}>
      <Field
        label={`Status message · ${statusText.length}/${STATUS_TEXT_MAX}`}
        accessibilityLabel="Status message"
        value={statusText}
        onChangeText={(statusText) => form.edit({ statusText })}
        maxLength={STATUS_TEXT_MAX}
        editable={!form.status.failed}
        placeholder="What are you up to?"
      />
      <ChoiceButton
        label={`Clear after: ${STATUS_CLEAR_LABEL[clearAfter]}. Change`}
        disabled={!form.status.data}
        onPress={choose}
        style={{ backgroundColor: c.surface, borderColor: c.surface }}
      >
        <Text size={15}>
          Clear after:{' '}
          <Text size={15} weight="bold">
            {STATUS_CLEAR_LABEL[clearAfter]}
          </Text>
        </Text>
      </ChoiceButton>
      <ClearsLine form={form} />
    </View>
  );
}

function ClearsLine({ form: { now, saved, status } }: { form: ProfileForm }) {
  const { c } = useTheme();
  const time = useNow(30_000);
  // True when the end would be counted afresh: the text or the choice was edited, or no message is
  // saved that could have an end of its own.
  const isNew =
    now.statusText !== saved.statusText || now.clearAfter !== saved.clearAfter || saved.statusText === '';
  // An untouched message keeps its stored end, and an edited one counts from now. Say a message
  // saved at 12:00 ends at 13:00 and it is 12:40: untouched it still shows 13:00, but after
  // changing one letter, a choice of one hour gives 13:40.
  const end = isNew ? statusClearEndsAt(now.clearAfter, time) : status.data?.statusTextEndsAt;
  return (
    <View accessibilityLiveRegion="polite" style={styles.line}>
      <Icon name="clock" size={15} color={c.muted} />
      <Text size={13} tone="muted" style={styles.fill}>
        {statusEndsLine(end, time)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 2 },
  fill: { flex: 1 },
});
