import { api } from '@/core/api';
import { setPhonePref, usePhonePrefs } from '@/core/stores/phonePrefs';
import { refreshPrivacy, usePrivacy } from '@/core/stores/privacy';
import { refreshSocial, useSocial } from '@/core/stores/social';
import { change } from '@/core/unsaved';
import { useFresh } from '@/core/useFresh';
import { chooseFrom, inform } from '@/ui/overlays';
import { ListProblem } from './ListProblem';
import { SettingsRow } from './SettingsRow';
import { SettingsSection } from './SettingsSection';
import { savePrivacy } from './savePrivacy';

/** What others may see of me. Before the server has said how that is set, nothing of it can be changed. */
export function Privacy() {
  const { readReceipts, showLastSeen, showTyping, friendRequests, showGlows } = usePrivacy();
  const sharesBirthday = useSocial((s) => s.shareBirthday);
  const errorReports = usePhonePrefs((s) => s.errorReports);
  const failed = useFresh(refreshPrivacy);
  const isKnown = readReceipts !== undefined;
  return (
    <SettingsSection title="Privacy">
      {failed && !isKnown && (
        <ListProblem text="Couldn't load your privacy settings." onTryAgain={refreshPrivacy} />
      )}
      <SettingsRow
        icon="checkDouble"
        label="Read receipts"
        detail="Off means you won't see others' either"
        disabled={readReceipts === undefined}
        toggle={{ value: readReceipts ?? true, onChange: (on) => savePrivacy({ readReceipts: on }) }}
      />
      <SettingsRow
        icon="clock"
        label="Show last seen"
        disabled={showLastSeen === undefined}
        toggle={{ value: showLastSeen ?? true, onChange: (on) => savePrivacy({ showLastSeen: on }) }}
      />
      <SettingsRow
        icon="pencil"
        label="Show when I'm typing"
        disabled={showTyping === undefined}
        toggle={{ value: showTyping ?? true, onChange: (on) => savePrivacy({ showTyping: on }) }}
      />
      <SettingsRow
        icon="addPerson"
        label="Friend requests from"
        value={friendRequests === 'nobody' ? 'No one' : 'Everyone'}
        disabled={friendRequests === undefined}
        onPress={chooseFriendRequests}
      />
      <SettingsRow
        icon="gift"
        label="Share my birthday with friends"
        detail="A 🎂 by your name on the day (never the year)"
        toggle={{ value: sharesBirthday, onChange: setSharesBirthday }}
      />
      {typeof showGlows === 'boolean' && (
        <SettingsRow
          icon="sparkles"
          label="Show glows"
          detail="A firefly and a number by a friend's name: how many days you've both messaged each other"
          toggle={{ value: showGlows, onChange: (on) => savePrivacy({ showGlows: on }) }}
        />
      )}
      <SettingsRow
        icon="flag"
        label="Send error reports"
        detail="When something breaks, Quivel tells us what and where (never your messages) so it gets fixed"
        toggle={{ value: errorReports, onChange: (on) => setPhonePref('errorReports', on) }}
      />
    </SettingsSection>
  );
}

async function chooseFriendRequests() {
  const { friendRequests: now } = usePrivacy.getState();
  const from = await chooseFrom(
    [
      { key: 'everyone', label: 'Everyone', checked: now === 'everyone' },
      {
        key: 'nobody',
        label: 'No one',
        detail: 'You can still send requests yourself',
        checked: now === 'nobody',
      },
    ],
    'Who can send you friend requests',
  );
  if (from === 'everyone' || from === 'nobody') await savePrivacy({ friendRequests: from });
}

async function setSharesBirthday(on: boolean) {
  const result = await change(useSocial, { shareBirthday: on }, () => api.shareBirthday(on));
  if (!result.ok) inform("Couldn't change that", result.message);
  await refreshSocial();
}
