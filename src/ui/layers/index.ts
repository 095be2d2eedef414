export { Layer } from './Layer';
export { LayerRoot } from './LayerRoot';
export { backFromLayers, type Level, useCovered, useCoveredHere, useCoversHere } from './layers';
