import { StyleSheet } from 'react-native';
import { BannerPlace } from '@/calls/BannerPlace';
import { Layer } from '@/ui/layers';
import { FriendAlert } from './FriendAlert';
import { InvitePopup } from './InvitePopup';

/** What comes in at the top of the window, one below the other. */
export const Alerts = () => (
  <Layer level="alerts">
    <BannerPlace of="alerts" style={styles.place}>
      <FriendAlert />
      <InvitePopup />
    </BannerPlace>
  </Layer>
);

const styles = StyleSheet.create({
  place: { width: '100%', maxWidth: 480, alignSelf: 'center', paddingHorizontal: 10, gap: 8 },
});
