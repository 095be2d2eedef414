export { Layer } from './Layer';
export { LayerRoot } from './LayerRoot';
export type { Level } from './layers';
