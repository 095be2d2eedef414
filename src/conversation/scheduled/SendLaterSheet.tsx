/*
 * Asks for a time and hands it to `onPick` in milliseconds; nothing is scheduled here. Two steps
 * share the sheet, told apart by `customAt`: the ready choices while it's undefined, the day and
 * time picker once it's set. A ready choice is passed on as it is, whereas a time from the picker
 * must first be far enough from the server's present.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { serverNow } from '@/core/serverTime';
import { monthDay } from '@/rules';
import { SCHEDULE_MIN_MS, sendLaterChoices } from '@/rules/schedule';
import { useNow } from '@/ui/clocks';
import { Button, Notice, Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useTheme } from '@/ui/theme';
import { DayTimePicker } from './DayTimePicker';
import { whenLabel } from './whenLabel';

type Props = {
  /** The message that is to wait. */
  preview: string;
  onPick: (at: number) => void;
};

/** What stands in the sheet that asks when a message shall be sent. */
export function SendLaterSheet({ preview, onPick }: Props) {
  const bottom = useSheetFoot();
  // Back sets it to undefined again, so the time picked so far is dropped and the picker next
  // starts in an hour.
  const [customAt, setCustomAt] = useState<number>();
  const [refusal, setRefusal] = useState<string>();

  const now = useNow(30_000);
  // Checked at the press and not at the choice, since time goes by while the picker is open and
  // the picker lets past hours through. A time exactly `SCHEDULE_MIN_MS` away is accepted.
  const pickCustom = (at: number) => {
    if (at < serverNow() + SCHEDULE_MIN_MS) setRefusal('Pick a time at least a minute from now.');
    else onPick(at);
  };
  return (
    <ScrollView style={styles.scroll} contentContainerStyle={{ paddingBottom: bottom + 16 }}>
      <View style={styles.top}>
        <Text display size={22} accessibilityRole="header">
          Send later
        </Text>
        {preview !== '' && (
          <Text tone="muted" size={14} numberOfLines={2}>
            “{preview}”
          </Text>
        )}
      </View>
      {customAt === undefined ? (
        <Choices onPick={onPick} onCustom={() => setCustomAt(inAnHour())} />
      ) : (
        <>
          <DayTimePicker value={customAt} onChange={setCustomAt} />
          <View style={styles.buttons}>
            {refusal && <Notice>{refusal}</Notice>}
            <Button label={`Send ${whenLabel(customAt, now)}`} onPress={() => pickCustom(customAt)} />
            <Button kind="ghost" compact label="Back" onPress={() => setCustomAt(undefined)} />
          </View>
        </>
      )}
    </ScrollView>
  );
}

/** In an hour, at the next five minutes. */
export function inAnHour(now = serverNow()): number {
  const at = new Date(now + 60 * 60_000);
  // Rounds up and lets 60 carry into the next hour: 10:58:30 becomes 11:58:30, its 58 minutes
  // become 60, and the result is 12:00. Minutes that already divide by five stay, so 10:55 gives
  // 11:55. Seconds are cut off.
  return at.setMinutes(5 * Math.ceil(at.getMinutes() / 5), 0, 0);
}

function Choices({ onPick, onCustom }: { onPick: Props['onPick']; onCustom: () => void }) {
  const now = useNow(30_000);
  // Adds what the label leaves open: "In 1 hour" gets its day and clock time, a label that starts
  // with "Monday" gets its date, the others get nothing. It goes by the wording, so labels
  // reworded in `sendLaterChoices` can lose their detail here.
  const detailOf = (label: string, at: number) => {
    if (label.startsWith('In ')) return whenLabel(at, now);
    return label.startsWith('Monday') ? monthDay(at) : undefined;
  };
  return (
    <>
      {sendLaterChoices(now).map(({ label, at }) => (
        <Choice
          key={label}
          icon="clock"
          label={label}
          detail={detailOf(label, at)}
          onPress={() => onPick(at)}
        />
      ))}
      <Choice icon="edit" label="Pick a date & time" strong onPress={onCustom} />
    </>
  );
}

type ChoiceProps = { icon: IconName; label: string; detail?: string; strong?: boolean; onPress: () => void };

/**
 * A row draws a line beneath itself unless it's `strong`, which the last one is.
 */
function Choice({ icon, label, detail, strong, onPress }: ChoiceProps) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      android_ripple={{ color: c.line }}
      style={({ pressed }) => [
        styles.choice,
        !strong && { borderBottomWidth: StyleSheet.hairlineWidth, borderColor: c.line },
        pressed && { backgroundColor: c.surface },
      ]}
    >
      <Icon name={icon} size={20} color={strong ? c.accentText : c.ink2} />
      <Text weight={strong ? 'bold' : 'medium'} tone={strong ? 'accent' : 'ink'} style={styles.label}>
        {label}
      </Text>
      {detail && (
        <Text tone="muted" size={14}>
          {detail}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  scroll: { flexShrink: 1 },
  top: { gap: 4, paddingHorizontal: 24, paddingBottom: 12 },
  choice: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 24 },
  label: { flex: 1 },
  buttons: { gap: 8, paddingHorizontal: 24, paddingTop: 20 },
});
