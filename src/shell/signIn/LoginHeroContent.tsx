/*
 * Fills the head of the login screen with the brand, a headline and, when there is room, two
 * sample chat bubbles. It keeps no state and measures nothing: the caller decides about the room.
 * Its colours are fixed in the styles and don't follow the theme.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Emblem } from '@/ui/Emblem';

/** What Quivel is for, before anybody has signed in. `brief` leaves out the example. */
export function LoginHeroContent({ brief }: { brief: boolean }) {
  // The second line of the headline is nested in the first one's text, so the header role covers
  // both while the colour differs.
  return (
    <View style={styles.column}>
      <View style={styles.brand}>
        <Emblem width={24} height={18} />
        <Text display size={14} style={styles.name}>
          Quivel
        </Text>
      </View>
      <Text display size={34} accessibilityRole="header" style={styles.headline}>
        Good to see you.{'\n'}
        <Text display size={34} style={styles.sayHi}>
          Say hi.
        </Text>
      </Text>
      {!brief && (
        <View style={styles.bubbles}>
          <View style={[styles.bubble, styles.theirs]}>
            <Text size={14} style={styles.theirText}>
              Are you around tonight?
            </Text>
          </View>
          <View style={[styles.bubble, styles.mine]}>
            <Text size={14} weight="medium" style={styles.myText}>
              Yes! See you at eight.
            </Text>
          </View>
        </View>
      )}
    </View>
  );
}

/**
 * A bubble has corners of 16 but for one of 5, at the bottom of the side it keeps to: left for
 * theirs, right for mine. With the column held to 270, the two sides overlap as in a chat, even on
 * a wide window.
 */
const styles = StyleSheet.create({
  column: { paddingHorizontal: 28, paddingTop: 18, paddingBottom: 26, gap: 22 },
  brand: { flexDirection: 'row', alignItems: 'center', gap: 9 },
  name: { color: '#F9B26B', letterSpacing: 0.9, textTransform: 'uppercase' },
  // Android cuts off what hangs below the last line: the tail of the y.
  headline: { color: '#FFFFFF', lineHeight: 37, letterSpacing: -0.6, paddingBottom: 2 },
  sayHi: { color: '#FFA54A' },
  bubbles: { maxWidth: 270, gap: 8 },
  bubble: { paddingVertical: 9, paddingHorizontal: 13, borderRadius: 16 },
  theirs: { alignSelf: 'flex-start', backgroundColor: '#33231C', borderBottomLeftRadius: 5 },
  theirText: { color: '#F3E6DC' },
  mine: { alignSelf: 'flex-end', backgroundColor: '#F47A1F', borderBottomRightRadius: 5 },
  myText: { color: '#2A1406' },
});
