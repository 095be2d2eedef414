export { filmsOf, Recorded } from './recorded';
export { Room } from './room';
export { receive } from './visitor';
