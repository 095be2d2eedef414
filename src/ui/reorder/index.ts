export { ReorderList } from './ReorderList';
export { useRowMove } from './rowMoves';
