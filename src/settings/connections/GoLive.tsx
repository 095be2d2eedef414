/*
 * Draws the switches for what happens when the user goes live, in two parts so that the list of
 * friends can stand between them. Neither part keeps state: each shows the settings it is given
 * and reports a change as just the field that differs.
 */
import { View } from 'react-native';
import type { ConnectionSettings } from '@/rules/connections';
import { SettingsRow } from '../SettingsRow';
import { SettingsSection } from '../SettingsSection';

/**
 * `onChange` takes a part of the settings, and what isn't named in it is left alone.
 */
type Props = { settings: ConnectionSettings; onChange: (fields: Partial<ConnectionSettings>) => void };

/** Who hears that I go live. Chosen friends are listed below. */
export function TellFriends({ settings: { tellFriends }, onChange }: Props) {
  // One setting with three values is spread over a switch and two radio rows. "off" hides the
  // radio rows, while "all" and "chosen" both show the switch as on.
  return (
    <SettingsSection title="When I go live on Twitch or Kick">
      <SettingsRow
        label="Tell my friends"
        detail="A notification with Open on Twitch or Kick"
        toggle={{
          value: tellFriends !== 'off',
          // Switching on starts at "all", even if "chosen" was set before it was switched off.
          onChange: (on) => onChange({ tellFriends: on ? 'all' : 'off' }),
        }}
      />
      {tellFriends !== 'off' && (
        <View role="radiogroup" accessibilityLabel="Tell my friends">
          <SettingsRow
            label="All friends"
            selected={tellFriends === 'all'}
            onPress={() => onChange({ tellFriends: 'all' })}
          />
          <SettingsRow
            label="Only friends I choose"
            selected={tellFriends === 'chosen'}
            onPress={() => onChange({ tellFriends: 'chosen' })}
          />
        </View>
      )}
    </SettingsSection>
  );
}

/** Where else it shows. */
export const ShowLive = ({ settings: { showLive, postInConstellations }, onChange }: Props) => (
  <>
    <SettingsRow
      label="Show LIVE on my profile and in friends lists"
      detail="With the stream title and game"
      toggle={{ value: showLive, onChange: (on) => onChange({ showLive: on }) }}
    />
    <SettingsRow
      label="Also post in my constellations"
      detail="Only where the owner allows members' streams"
      toggle={{ value: postInConstellations, onChange: (on) => onChange({ postInConstellations: on }) }}
    />
  </>
);
