export * as community from './community';
export * as cx from './constellations';
export * as api from './endpoints';
export * as integrations from './integrations';
export * as threadsApi from './threads';
