/** Where something stands in the window. */
export type Place = { x: number; y: number; w: number; h: number };
