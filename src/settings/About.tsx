import { StyleSheet, View } from 'react-native';
import { APP_VERSION } from '@/core/config';
import { PRIVACY_URL, SITE_HOST, SITE_URL, SUPPORT_EMAIL, TERMS_URL, YOUTUBE_TERMS_URL } from '@/rules';
import { Text } from '@/ui/controls';
import { Emblem } from '@/ui/Emblem';
import { Screen } from '@/ui/Screen';
import { SettingsRow } from './SettingsRow';
import { SettingsNote } from './SettingsSection';

export const About = () => (
  <Screen title="About">
    <View style={styles.app}>
      <View style={styles.icon}>
        <Emblem width={70} />
      </View>
      <Text display size={28}>
        Quivel
      </Text>
      <Text tone="muted">Version {APP_VERSION}</Text>
    </View>
    <SettingsRow icon="file" label="Terms of Service" link={TERMS_URL} />
    <SettingsRow icon="shield" label="Privacy Policy" link={PRIVACY_URL} />
    <SettingsRow
      icon="mail"
      label="Contact support"
      detail={SUPPORT_EMAIL}
      link={`mailto:${SUPPORT_EMAIL}`}
    />
    <SettingsRow icon="link" label={SITE_HOST} link={SITE_URL} />
    <SettingsNote>
      Emoji names come from emojibase (MIT). Fonts: Outfit and DM Sans (OFL). Stickers are cut out with U²-Net
      (Apache 2.0). Built with React Native and Expo (MIT), the LiveKit client (Apache 2.0) and the Socket.IO
      client (MIT).
    </SettingsNote>
    <SettingsNote>
      GIFs: Powered by GIPHY. Game info by IGDB. Steam, Twitch, Kick and YouTube accounts and alerts come from
      those services; Quivel isn't endorsed by them. YouTube Live alerts use YouTube API Services.
    </SettingsNote>
    <SettingsRow icon="link" label="YouTube Terms of Service" link={YOUTUBE_TERMS_URL} />
    <SettingsRow icon="shield" label="Google Privacy Policy" link="https://policies.google.com/privacy" />
  </Screen>
);

const styles = StyleSheet.create({
  app: { alignItems: 'center', gap: 4, paddingTop: 12, paddingBottom: 20 },
  /** As in assets/icon.svg. */
  icon: {
    width: 88,
    height: 88,
    marginBottom: 8,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#101020',
  },
});
