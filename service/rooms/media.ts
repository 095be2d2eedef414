export { Room } from './room';
export { receive } from './visitor';
