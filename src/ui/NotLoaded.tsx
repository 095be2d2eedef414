/*
 * Puts a small empty scene with a "Try again" button where content failed to load, and leaves the
 * trying to its caller. The live region is polite, so that a screen reader tells of it without
 * interrupting itself.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from './controls/Button';
import { EmptyScene } from './EmptyScene';

type Props = {
  onTryAgain: () => void;
  title?: string;
  /** Why not. */
  text?: string;
};

/** Stands where something should be that didn't come. */
export const NotLoaded = ({
  onTryAgain,
  title = "Couldn't load this",
  text = 'Check your connection and try again.',
}: Props) => (
  <View accessibilityLiveRegion="polite" style={styles.centre}>
    <EmptyScene small kind="search" title={title} text={text}>
      <Button compact label="Try again" icon="refresh" onPress={onTryAgain} />
    </EmptyScene>
  </View>
);

const styles = StyleSheet.create({ centre: { flexGrow: 1, minHeight: 240, justifyContent: 'center' } });
