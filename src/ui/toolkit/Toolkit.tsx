/*
 * Draws the sections of the toolkit as one scrolling page, picked by the address. Toolkit reads
 * the parameters, applies the asked look and sets the mode around the page; Page then looks up
 * each name in the table and draws what it finds, under its name. Without `show`, the whole table
 * is drawn in its own order.
 */
import { useLocalSearchParams } from 'expo-router';
import type { ComponentType } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SectionLabel } from '../controls';
import { ThemeOverride, useTheme } from '../theme';
import { Icons, Scenes, Skeletons } from './Art';
import { Controls } from './Controls';
import { Faces } from './Faces';
import { NightArt } from './NightArt';
import { NightKit } from './NightKit';
import { Overlays } from './Overlays';
import { Photos } from './Photos';
import { Sky } from './Sky';
import { useAskedLook } from './useAskedLook';

/** Each is a section of the page; `?show=controls,faces` draws just these, `?mode=night` as the night side. */
const SECTIONS: Record<string, ComponentType> = {
  controls: Controls,
  faces: Faces,
  overlays: Overlays,
  photos: Photos,
  icons: Icons,
  scenes: Scenes,
  skeletons: Skeletons,
  nightArt: NightArt,
  nightKit: NightKit,
  sky: Sky,
};

export function Toolkit() {
  const { show, mode } = useLocalSearchParams<{ show?: string; mode?: string }>();
  useAskedLook();
  // Only "night" and "dark" are passed on; another mode counts as none given.
  return (
    <ThemeOverride mode={mode === 'night' || mode === 'dark' ? mode : undefined}>
      <Page names={show?.split(',') ?? Object.keys(SECTIONS)} />
    </ThemeOverride>
  );
}

/**
 * A component of its own, so that `useTheme` is called beneath ThemeOverride; in Toolkit it would
 * be called outside it.
 */
function Page({ names }: { names: string[] }) {
  const { c } = useTheme();
  return (
    <ScrollView style={{ backgroundColor: c.bg }} contentContainerStyle={styles.page}>
      {names.map((name) => {
        // Names must match a key exactly, without spaces: of "sky, faces" only the sky is drawn,
        // as " faces" finds nothing and is skipped. The order is that of the address.
        const Section = SECTIONS[name];
        return (
          Section && (
            <View key={name} style={styles.section}>
              <SectionLabel>{name}</SectionLabel>
              <Section />
            </View>
          )
        );
      })}
    </ScrollView>
  );
}

/**
 * Sections share a row while 360 fits for each: at a width of 800, two take 720 and grow to 400
 * each. On a screen narrower than 360, `maxWidth` holds a section to the screen.
 */
const styles = StyleSheet.create({
  page: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', paddingBottom: 40 },
  section: { flexGrow: 1, flexBasis: 360, maxWidth: '100%' },
});
