/*
 * Draws the mentions tab as a fixed notice, without props or data of its own. The style at the end
 * lets the view fill the screen, so that the scene stands in the middle.
 */
import { StyleSheet, View } from 'react-native';
import { EmptyScene } from '@/ui/EmptyScene';
import { NightScreen } from './NightScreen';

/** Still to come: mentions, replies, events and requests from everywhere. */
export const Inbox = () => (
  <NightScreen tab="mentions">
    <View style={styles.centre}>
      <EmptyScene
        night
        kind="caughtUp"
        title="Your inbox is still to come"
        text="Mentions, replies, events and requests to join will be gathered here. Until then, each constellation shows what's new in it."
      />
    </View>
  </NightScreen>
);

const styles = StyleSheet.create({ centre: { flex: 1, justifyContent: 'center' } });
