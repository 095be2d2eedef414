/*
 * Plays the flight between the home side and the night within one page. The buttons start a
 * flight, the shared phase decides what is mounted, and the animated styles move the row and the
 * night. Away from "home" a layer holds the overlay, and the painted night lies under it except
 * while the phase is "in". Flying home from there leads back to the bare page.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, Text } from '../controls';
import { flyHome, flyIn, useNight } from '../flight/flight';
import { useContentInStyle, useHomeAwayStyle, useNightAwayStyle } from '../flight/flightStyles';
import { NightOverlay } from '../flight/NightOverlay';
import { Layer } from '../layers';
import { Firefly } from '../sky/Firefly';
import { NightSky } from '../sky/NightSky';

/** Flies over a night that is only painted: the page's address stays as it is. */
export function Sky() {
  // Selects the phase alone, so other changes in that store don't draw the page again.
  const phase = useNight((s) => s.phase);
  // Goes on the row of buttons only; the framed sky below it doesn't take part in the flight.
  const homeAway = useHomeAwayStyle();
  return (
    <View style={styles.page}>
      <Animated.View style={[styles.row, homeAway]}>
        <Button compact label="Fly in" onPress={() => flyIn(undefined, [], { quick: false })} />
        <Button
          compact
          label="Fly in quickly"
          onPress={() => flyIn({ x: 120, y: 200 }, [], { quick: true })}
        />
        <Firefly w={160} />
        <Firefly facingLeft still w={60} />
        <Firefly w={16} />
      </Animated.View>
      <View style={styles.sky}>
        <NightSky flies={5} />
      </View>
      {phase !== 'home' && (
        <Layer level="welcome">
          {phase !== 'in' && <Night />}
          <NightOverlay />
        </Layer>
      )}
    </View>
  );
}

function Night() {
  // Two styles for two views: `away` moves the whole night with its sky, `content` only the title
  // and buttons in it.
  const [away, content] = [useNightAwayStyle(), useContentInStyle()];
  // Lives as long as this component: once the phase is "in" or "home" it's unmounted, and the next
  // night begins with "Slowly" again.
  const [quick, setQuick] = useState(false);
  return (
    <Animated.View style={[StyleSheet.absoluteFill, away]}>
      <NightSky />
      <Animated.View style={[styles.night, content]}>
        <Text display size={28} style={{ color: '#f5ede6' }}>
          The night
        </Text>
        <Button compact label="Fly home" onPress={() => flyHome(undefined, { quick })} />
        <Button
          compact
          kind="secondary"
          label={quick ? 'Quickly' : 'Slowly'}
          onPress={() => setQuick(!quick)}
        />
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: 20, gap: 16 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 16 },
  sky: { height: 520, borderRadius: 24, overflow: 'hidden' },
  night: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16 },
});
