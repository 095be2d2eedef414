import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { QuietHours } from '@/core/records';
import { refreshQuietHours, saveQuietHours, useQuietHours } from '@/core/stores/quietHours';
import { deviceTimeZone } from '@/core/timeZone';
import { useFresh } from '@/core/useFresh';
import { inQuietHours, QUIET_DEFAULT, timeOfDayLabel } from '@/rules';
import { BottomSheet } from '@/ui/BottomSheet';
import { useNow } from '@/ui/clocks';
import { Button, Text } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { useSheetFoot } from '@/ui/sheetFoot';
import { TimePicker } from '@/ui/TimePicker';
import { SettingsRow } from './SettingsRow';
import { SettingsNote, SettingsSection } from './SettingsSection';

type End = 'from' | 'to';

/** The hours in which nothing rings, on any device. */
export function QuietHoursSection() {
  const { quiet, loaded } = useQuietHours();
  useFresh(refreshQuietHours);
  const now = useNow(60_000);
  if (!loaded) return null;
  return (
    <SettingsSection title="Quiet hours">
      <SettingsRow
        icon="moon"
        label="Quiet hours"
        detail={quiet ? detailOf(quiet, now) : 'No notification sounds or alerts overnight. On every device.'}
        toggle={{
          value: quiet !== null,
          onChange: (on) => save(on ? { ...QUIET_DEFAULT, tz: deviceTimeZone(), calls: false } : null),
        }}
      />
      {quiet && <Hours quiet={quiet} />}
    </SettingsSection>
  );
}

/** When they begin and end. An open sheet goes with them, when another device turns them off. */
function Hours({ quiet }: { quiet: QuietHours }) {
  const [setting, setSetting] = useState<End>();
  return (
    <>
      <SettingsRow
        icon={null}
        label="Starts"
        value={timeOfDayLabel(quiet.from)}
        onPress={() => setSetting('from')}
      />
      <SettingsRow
        icon={null}
        label="Ends"
        value={timeOfDayLabel(quiet.to)}
        onPress={() => setSetting('to')}
      />
      <SettingsRow
        icon={null}
        label="Let calls ring"
        detail="Off: calls show silently, like Do not disturb"
        toggle={{ value: quiet.calls === true, onChange: (calls) => save({ ...quiet, calls }) }}
      />
      <SettingsNote>
        Messages still arrive; you just aren't alerted until quiet hours end. Times are in{' '}
        {(quiet.tz ?? deviceTimeZone()).replaceAll('_', ' ')}.
      </SettingsNote>
      {setting && (
        <QuietTimeSheet
          end={setting}
          initial={quiet[setting]}
          onClose={() => setSetting(undefined)}
          onSave={(time) => save({ ...quiet, [setting]: time, tz: deviceTimeZone() })}
        />
      )}
    </>
  );
}

function detailOf(quiet: QuietHours, now: number) {
  const hours = `${timeOfDayLabel(quiet.from)} to ${timeOfDayLabel(quiet.to)} every day`;
  return inQuietHours(quiet, now) ? `${hours} · on now` : hours;
}

async function save(quiet: QuietHours | null) {
  const problem = await saveQuietHours(quiet);
  if (problem) await inform("Couldn't change quiet hours", problem);
}

type SheetProps = { end: End; initial: string; onClose: () => void; onSave: (time: string) => void };

function QuietTimeSheet({ end, initial, onClose, onSave }: SheetProps) {
  const bottom = useSheetFoot();
  const [time, setTime] = useState(initial);
  const title = end === 'from' ? 'Quiet hours start' : 'Quiet hours end';
  return (
    <BottomSheet keeps label={title} onClose={onClose}>
      <View style={[styles.sheet, { paddingBottom: bottom + 20 }]}>
        <Text display size={22} accessibilityRole="header">
          {title}
        </Text>
        <TimePicker value={time} onChange={setTime} minuteStep={15} />
        <Button
          label="Save"
          onPress={() => {
            onClose();
            onSave(time);
          }}
        />
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({ sheet: { paddingHorizontal: 24, paddingTop: 4, gap: 20 } });
