import { createContext, type ReactNode, use, useEffect } from 'react';
import { Keyboard } from 'react-native';
import { create, type StoreApi } from 'zustand';

/** What lies above the screens, from the lowest to the highest. Within a level, the newest is on top. */
const LEVELS = [
  'alerts',
  /** Greets and asks whoever is new. It waits while another screen is in front, so nothing has to close it. */
  'welcome',
  /** Dialogs, sheets, menus, and viewers that fill the window. */
  'dialogs',
  /** Passing notices of the night side: a refusal is read above the sheet that caused it. */
  'toast',
  'teamNotice',
  'incomingCall',
  'callToast',
  'pictureInPicture',
  'paused',
  'update',
] as const;

export type Level = (typeof LEVELS)[number];

export type LayerEntry = {
  id: number;
  level: Level;
  /** It holds what somebody writes or chooses. */
  keeps: boolean;
  /** Nothing beneath can be reached while it is there. */
  modal: boolean;
  /** It waits until its screen is in front again. */
  away: boolean;
  content: StoreApi<{ node: ReactNode }>;
  onBack: { current: (() => void) | undefined };
};

type Layers = {
  /** Lowest first. */
  layers: LayerEntry[];
  /** Where a sheet is open that is no layer: it lies over the rest of its place. */
  sheets: { place: number }[];
};

export const useLayers = create<Layers>()(() => ({ layers: [], sheets: [] }));

/** Stands for the screens among the ids of layers. */
export const SCREENS = 0;

export const topModal = (layers: LayerEntry[]) =>
  layers.findLast(({ modal, away }) => modal && !away)?.id ?? SCREENS;

export function addLayer(layer: LayerEntry): () => void {
  const { layers } = useLayers.getState();
  // It would take half of the room.
  if (layer.modal) Keyboard.dismiss();
  const height = LEVELS.indexOf(layer.level);
  const isAbove = (other: LayerEntry) => LEVELS.indexOf(other.level) > height;
  useLayers.setState({
    layers: [...layers.filter((other) => !isAbove(other)), layer, ...layers.filter(isAbove)],
  });
  return () => removeLayer(layer.id);
}

export const removeLayer = (id: number) =>
  useLayers.setState((s) => ({ layers: s.layers.filter((layer) => layer.id !== id) }));

/** It stays at its height: of those that wait together, the same one is on top afterwards. */
export function setAway(id: number, away: boolean): void {
  const { layers } = useLayers.getState();
  if (layers.every((layer) => layer.id !== id || layer.away === away)) return;
  Keyboard.dismiss();
  useLayers.setState({ layers: layers.map((layer) => (layer.id === id ? { ...layer, away } : layer)) });
}

/** Something lies above the screens and keeps them out of reach. */
export const useCovered = () => useLayers((s) => topModal(s.layers) !== SCREENS);

/** The layer in which something is drawn, or the screens. */
export const PlaceContext = createContext(SCREENS);

/** The same about what is drawn here, which may itself lie above the screens. */
export function useCoveredHere(): boolean {
  const place = use(PlaceContext);
  return useLayers(({ layers, sheets }) => {
    const at = (wanted: number) => layers.findIndex(({ id }) => id === wanted);
    return sheets.some((sheet) => sheet.place === place) || at(topModal(layers)) > at(place);
  });
}

/** For a sheet within a screen: what else is drawn here is covered while it's open. */
export function useCoversHere(open: boolean): void {
  const place = use(PlaceContext);
  useEffect(() => {
    if (!open) return;
    const mine = { place };
    useLayers.setState(({ sheets }) => ({ sheets: [...sheets, mine] }));
    return () => useLayers.setState(({ sheets }) => ({ sheets: sheets.filter((other) => other !== mine) }));
  }, [open, place]);
}

/** The topmost layer that can be closed is; a modal one that can't be holds the press back. */
export function backFromLayers(): boolean {
  const { layers } = useLayers.getState();
  const top = layers.findLast(({ modal, away, onBack }) => !away && (modal || onBack.current));
  top?.onBack.current?.();
  return top !== undefined;
}

/**
 * Menus, viewers and sheets make room for a screen that comes by itself, as if somebody had gone back from them. Those
 * with a form wait beneath it.
 */
export function closeDialogs(): void {
  const open = useLayers.getState().layers.filter(({ level, keeps }) => level === 'dialogs' && !keeps);
  for (const { onBack } of open.reverse()) onBack.current?.();
}
