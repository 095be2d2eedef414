/*
 * Draws a centred message for a link that matches no screen, with one button home. The button
 * replaces the route instead of pushing one, so that going back doesn't lead to the dead link
 * again.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { useTheme } from '@/ui/theme';

/** A link that leads nowhere. */
export function NotFound() {
  const { c } = useTheme();
  return (
    <View style={[styles.centre, { backgroundColor: c.bg }]}>
      <EmptyScene
        kind="search"
        title="There's nothing here"
        text="This link doesn't lead to a screen of Quivel."
      >
        <Button label="Go to Quivel" onPress={() => router.replace('/')} />
      </EmptyScene>
    </View>
  );
}

const styles = StyleSheet.create({ centre: { flex: 1, justifyContent: 'center' } });
