/*
 * Stacks the app's screens and the layers from the `useLayers` store in one root view, lowest
 * first. The topmost modal layer that isn't away decides what can be reached: whatever lies
 * beneath it can't be, the screens included. The root also starts the keyboard and stray tap
 * helpers once, and hands the back button to the layers while there are some.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useStore } from 'zustand';
import { helpKeyboard } from '@/platform/keyboardHelp';
import { notesPresses } from '@/platform/pressedPlace';
import { followKeyboard } from '@/platform/reach';
import { ignoreStrayTaps, takesStrayTaps } from '@/platform/strayTaps';
import { onSystemBack } from '@/platform/systemBack';
import { AfterLink } from '../AfterLink';
import { Reachable } from '../Reachable';
import { backFromLayers, type LayerEntry, PlaceContext, SCREENS, topModal, useLayers } from './layers';

/** Draws the screens, and above them every `Layer` that is mounted anywhere. */
export function LayerRoot({ children }: { children: ReactNode }) {
  const layers = useLayers((s) => s.layers);
  const top = topModal(layers);
  // Is -1 when no modal layer is in front, since layer ids start at 1 and `SCREENS` is 0; then
  // every layer that isn't away passes the test below. With the top modal at place 1 of three
  // layers, place 0 is shut off while 1 and 2 stay reachable.
  const reachable = layers.findIndex((layer) => layer.id === top);
  useBackToLayers(layers);
  useEffect(followKeyboard, []);
  useEffect(helpKeyboard, []);
  useEffect(ignoreStrayTaps, []);
  return (
    <GestureHandlerRootView {...notesPresses} {...takesStrayTaps} style={styles.fill}>
      <Reachable when={top === SCREENS} style={styles.fill}>
        {children}
      </Reachable>
      {layers.map((layer, at) => {
        // A layer that is away stays mounted and is merely not displayed, so what was typed in it
        // is still there when it returns.
        const isReachable = at >= reachable && !layer.away;
        return (
          <Reachable
            key={layer.id}
            when={isReachable}
            takesKeyboard={layer.modal}
            accessibilityViewIsModal={layer.modal && isReachable}
            pointerEvents={layer.modal ? 'auto' : 'box-none'}
            style={[StyleSheet.absoluteFill, layer.away && styles.away]}
          >
            <PlaceContext value={layer.id}>
              <Content layer={layer} />
            </PlaceContext>
          </Reachable>
        );
      })}
      <AfterLink />
    </GestureHandlerRootView>
  );
}

/**
 * Subscribes to the layer's own store, so a `Layer` that draws its children anew redraws them
 * alone and not the whole stack.
 */
const Content = ({ layer }: { layer: LayerEntry }) => useStore(layer.content, (s) => s.node);

/** Listens anew at every change, because the newest listener is asked first. */
function useBackToLayers(layers: LayerEntry[]) {
  useEffect(() => (layers.length > 0 ? onSystemBack(backFromLayers) : undefined), [layers]);
}

const styles = StyleSheet.create({ fill: { flex: 1 }, away: { display: 'none' } });
