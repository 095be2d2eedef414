import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useStore } from 'zustand';
import { helpKeyboard } from '@/platform/keyboardHelp';
import { focusLayer, shutOff } from '@/platform/layerFocus';
import { notesPresses } from '@/platform/pressedPlace';
import { ignoreStrayTaps } from '@/platform/strayTap';
import { onSystemBack } from '@/platform/systemBack';
import { backFromLayers, drawn, type LayerEntry, SCREENS, topModal, useLayers } from './layers';

/** Draws the screens, and above them every `Layer` that is mounted anywhere. */
export function LayerRoot({ children }: { children: ReactNode }) {
  const layers = useLayers((s) => s.layers);
  const top = topModal(layers);
  const reachable = layers.findIndex((layer) => layer.id === top);
  useFocusInTop(top);
  useBackToLayers(layers);
  useEffect(helpKeyboard, []);
  useEffect(ignoreStrayTaps, []);
  return (
    <GestureHandlerRootView style={styles.fill}>
      <Shelf id={SCREENS} covered={top !== SCREENS}>
        {children}
      </Shelf>
      {layers.map((layer, at) => (
        <Shelf key={layer.id} id={layer.id} covered={at < reachable} modal={layer.modal}>
          <Content layer={layer} />
        </Shelf>
      ))}
    </GestureHandlerRootView>
  );
}

type ShelfProps = { id: number; covered: boolean; modal?: boolean; children: ReactNode };

function Shelf({ id, covered, modal, children }: ShelfProps) {
  const view = useRef<View>(null);
  useLayoutEffect(() => {
    drawn.set(id, view.current);
    return () => {
      drawn.delete(id);
    };
  }, [id]);
  useLayoutEffect(() => shutOff(view.current, covered), [covered]);
  return (
    <View
      ref={view}
      {...(id === SCREENS && notesPresses)}
      aria-hidden={covered || undefined}
      accessibilityViewIsModal={modal && !covered}
      pointerEvents={id === SCREENS || modal ? 'auto' : 'box-none'}
      style={id === SCREENS ? styles.fill : StyleSheet.absoluteFill}
    >
      {children}
    </View>
  );
}

const Content = ({ layer }: { layer: LayerEntry }) => useStore(layer.content, (s) => s.node);

/** Opening a dialog takes the keyboard into it; closing it brings the keyboard back to where it was. */
function useFocusInTop(top: number) {
  const last = useRef(top);
  useLayoutEffect(() => {
    if (last.current !== top) focusLayer(drawn.get(top));
    last.current = top;
  }, [top]);
}

/** Listens anew at every change, because the newest listener is asked first. */
function useBackToLayers(layers: LayerEntry[]) {
  useEffect(() => (layers.length > 0 ? onSystemBack(backFromLayers) : undefined), [layers]);
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
