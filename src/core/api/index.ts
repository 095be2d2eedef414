export * as cx from './constellations';
export * as api from './endpoints';
