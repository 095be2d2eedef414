import { StyleSheet, View } from 'react-native';
import { useFreeTop } from '@/calls/freeTop';
import { Layer } from '@/ui/layers';
import { FriendAlert } from './FriendAlert';
import { InvitePopup } from './InvitePopup';

/**
 * What comes in at the top of the window, above the screens, one below the other. The place is there before something
 * stands in it, so that screen readers hear what comes, and afterwards, so that it can leave in its own time.
 */
export function Alerts() {
  const top = useFreeTop();
  return (
    <Layer level="alerts">
      <View
        accessibilityLiveRegion="polite"
        pointerEvents="box-none"
        style={[styles.place, { paddingTop: top + 8 }]}
      >
        <FriendAlert />
        <InvitePopup />
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  place: { width: '100%', maxWidth: 480, alignSelf: 'center', paddingHorizontal: 10, gap: 8 },
});
