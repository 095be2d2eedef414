export { Layer } from './Layer';
export { LayerRoot } from './LayerRoot';
export {
  backFromLayers,
  type Level,
  PlaceContext,
  useCovered,
  useCoveredHere,
  useCoversHere,
} from './layers';
