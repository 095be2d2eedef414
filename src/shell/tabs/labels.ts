/** How far the user's text size enlarges the labels: five of them fit into this width as they are. */
export const largestLabels = (window: number) => Math.max(1, Math.min(1.3, window / 280));
